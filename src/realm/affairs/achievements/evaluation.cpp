#include "realm/affairs/achievements/evaluation.hpp"

#include "base/lists.hpp"
#include "realm/affairs/achievements/conditions.hpp"
#include "realm/world/common/achievements.hpp"
#include "realm/world/common/reports.hpp"
#include "store/information.hpp"
#include "store/story.hpp"

namespace {

void judgeCommonTiers(StoryInfo& story, const FactionMeasures& measures) {
  for (const GlobalAchievementRow& achievement : story.reference.global_achievement)
    for (const AchievementTier& tier : achievement.content)
      if (const auto measure = getTierMeasure(measures, tier)) offerAchievement(story, tier.id.text(), *measure);
}

void judgeCampaign(StoryInfo& story, const FactionMeasures& measures) {
  for (const StoryAchievementRow* achievement : getStoryAchievements(story))
    for (const StoryTier& tier : achievement->content) {
      if (!tier.id || isTierReached(story, tier.id)) continue;
      const double percent = judgeCondition(measures, tier.condition).percent;
      if (percent > 0) setAchievement2Name(story, tier.id.text(), percent);
      if (isTierReached(story, tier.id))
        addEvent(
            story,
            {.title = tier.name, .content = tier.intro + "此功已成，可在【功业】中领取奖赏。", .image = tier.picture});
    }
}

}  // namespace

void passFirstTiers(StoryInfo& story) {
  if (!story.player()) return;
  judgeCommonTiers(story, measureFaction(story.player()));
  for (const GlobalAchievementRow& achievement : story.reference.global_achievement)
    for (const AchievementTier& tier : achievement.content)
      if (isTierReached(story, tier.id)) addOnce(story.config->rules.met_at_start, tier.id);
}

void refreshAchievement2Player(StoryInfo& story) {
  const Influence player = story.player();
  if (!player) return;
  if (story.date().isLastRoundOfSeason() && story.config->rules.modify_data <= 0) {
    const FactionMeasures measures = measureFaction(player);
    judgeCommonTiers(story, measures);
    judgeCampaign(story, measures);
  }
  if (story.date().isLastRoundOfYear()) {
    const FactionMeasures measures = measureFaction(player);
    setAchievement2Name(story, bestYear::food, measures.food_produce);
    setAchievement2Name(story, bestYear::people, measures.people);
    setAchievement2Name(story, bestYear::economy, measures.economy);
  }
}
