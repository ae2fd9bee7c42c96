/*
 * Keeps one number per achievement tier in a map within the game's rules, from 0 to 100 when it
 * comes by way of an offer.
 */
#include "realm/steward/achievements.hpp"

#include "store/story.hpp"

void initAchievementSytem(StoryInfo& story) {
  // Storing zero still creates the entry, and isExist2AchievementSytem goes by the map not being
  // empty.
  for (const GlobalAchievementRow& achievement : story.reference.global_achievement)
    for (const AchievementTier& tier : achievement.content) setAchievement2Name(story, tier.id.text(), 0);
}

bool isExist2AchievementSytem(const StoryInfo& story) { return !story.config->rules.achievement2.empty(); }

double getGlobalAchievement2Name(const StoryInfo& story, std::string_view tier) {
  const Id id(tier);
  for (const GlobalAchievementRow& achievement : story.reference.global_achievement)
    for (const AchievementTier& one : achievement.content)
      if (one.id == id) return one.target();
  return 0;
}

double getAchievement2Name(const StoryInfo& story, std::string_view tier) {
  return story.config->rules.achievement2.count(Id(tier));
}

void setAchievement2Name(StoryInfo& story, std::string_view tier, double value) {
  constexpr double most = 999999999999;
  double& progress = story.config->rules.achievement2[Id(tier)];
  progress = std::max(progress, std::min(value, most));
}

void offerAchievement(StoryInfo& story, std::string_view tier, double measure) {
  // The floor of 1 keeps the division valid for an unknown tier, whose target is 0. A measure of
  // 30 against 40 gives 75; 300 against 200 gives 150, cut to 100.
  const double target = std::max(1.0, getGlobalAchievement2Name(story, tier));
  setAchievement2Name(story, tier, std::min(100.0, roundHalfUp(measure / target * 100)));
}
