#include "realm/world/common/yearly_record.hpp"

#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/scores.hpp"
#include "store/history.hpp"
#include "store/story.hpp"

void addPlayerAchievement(StoryInfo& story) {
  const Influence player = story.player();
  if (!player) return;
  const AchievementRow* known = getPlayerAchievementByRound(story, story.date().year());
  AchievementRow year = known ? *known : AchievementRow();
  year.People = getPeopleCount(player);
  year.Soldier = getArmyCount(player);
  year.Famous = player->Famous;
  year.Offical = getInfluenceHero(player).size();
  year.Credit = getHeroCredit(player);
  year.AverageAge = getHeroAvgAge(player);
  year.AverageManagement = getCityAvgManagement(player);
  year.AverageCulture = getCityAvgCulture(player);
  year.Attack = getArmyAttack(player);
  year.Family = getLeaderFamily(player).size();
  addPlayerAchievement(story, year);
}

void addPlayerAchievementByIndex(Influence faction, YearlyTotal total, double amount) {
  if (!faction || !isInfluence2Player(faction)) return;
  StoryInfo& story = faction.story();
  if (!getPlayerAchievementByRound(story, story.date().year())) addPlayerAchievement(story);
  AchievementRow year = *getPlayerAchievementByRound(story, story.date().year());
  switch (total) {
    case YearlyTotal::food: year.Food += amount; break;
    case YearlyTotal::recruit: year.Recruit += amount; break;
    case YearlyTotal::business: year.Business += amount; break;
  }
  addPlayerAchievement(story, year);
}
