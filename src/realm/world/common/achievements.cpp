#include "realm/world/common/achievements.hpp"

#include "store/story.hpp"

namespace {

double getGlobalAchievement2Name(const StoryInfo& story, std::string_view tier) {
  const Id id(tier);
  for (const GlobalAchievementRow& achievement : story.reference.global_achievement)
    for (const AchievementTier& one : achievement.content)
      if (one.id == id) return one.target();
  return 0;
}

}  // namespace

void initAchievementSytem(StoryInfo& story) {
  for (const GlobalAchievementRow& achievement : story.reference.global_achievement)
    for (const AchievementTier& tier : achievement.content) story.config->rules.achievement2[tier.id];
}

bool isExist2AchievementSytem(const StoryInfo& story) { return !story.config->rules.achievement2.empty(); }

std::vector<const StoryAchievementRow*> getStoryAchievements(const StoryInfo& story) {
  return story.reference.story_achievement.where([&](const StoryAchievementRow& row) {
    return row.story_id == story.config->ID && row.influence_id && row.influence_id == story.config->InfluenceID;
  });
}

double getAchievement2Name(const StoryInfo& story, std::string_view tier) {
  return story.config->rules.achievement2.count(Id(tier));
}

bool isTierReached(const StoryInfo& story, Id tier) { return story.config->rules.achievement2.count(tier) >= 100; }

void setAchievement2Name(StoryInfo& story, std::string_view tier, double value) {
  constexpr double most = 999999999999;
  if (!isExist2AchievementSytem(story)) return;
  double& progress = story.config->rules.achievement2[Id(tier)];
  progress = std::max(progress, std::min(value, most));
}

double percentOf(double measure, double target) {
  return std::clamp(roundHalfUp(measure / std::max(1.0, target) * 100), 0.0, 100.0);
}

void offerAchievement(StoryInfo& story, std::string_view tier, double measure) {
  setAchievement2Name(story, tier, percentOf(measure, getGlobalAchievement2Name(story, tier)));
}

void offerAllTiers(StoryInfo& story, std::string_view stem, double measure) {
  for (const char* number : {"_1", "_2", "_3", "_4", "_5"})
    offerAchievement(story, std::string(stem) + number, measure);
}

void countCapitulation(StoryInfo& story) { offerAllTiers(story, "Capitulate", story.config->rules.capitulations += 1); }
