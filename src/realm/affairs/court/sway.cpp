#include "realm/affairs/court/sway.hpp"

#include "base/lists.hpp"
#include "realm/affairs/court/court.hpp"
#include "realm/affairs/court/standing.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/offices.hpp"
#include "realm/world/officer/opinion.hpp"
#include "realm/world/officer/posts.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/actions.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"

namespace {

double kinBonus(Influence faction, Hero king) {
  const Hero ruler = faction.Leader();
  if (!ruler || !isOfHeartland(faction)) return 0;
  return 3 * (ruler->FamilyName == king->FamilyName) + 10 * (king.Father() && ruler.Father() == king.Father()) +
         16 * (ruler.Father() == king);
}

double fondness(Hero officer) {
  double gain = 2. * double(getOffical(officer).size());
  if (officer->extra.quality == heroQuality::loyal) gain += 3;
  gain += byTrait(officer->extra.ambition, {0, 0, 5, 2});
  if (isLeader2City(officer)) gain += 10;
  if (const Army army = isJoinArmy(officer))
    gain += army->LeaderID == officer->ID ? 8 : army->LieutenantID == officer->ID ? 3 : 1;
  return gain;
}

void hastenWorks(StoryInfo& story) {
  for (Action work :
       getAction2Styles(story, {actionStyle::engineering, actionStyle::greatWall, actionStyle::expressWay}))
    work.edit().Days = std::max(1., work->Days - roundHalfUp(story.random.range(3, 5)));
}

double getMoneyDue(Influence lord) { return std::floor(lord->Money * 0.01); }
double getFoodDue(Influence lord) { return std::floor(getMathSQRT(lord->Food)); }

void collectDues(Influence lord, Influence holder) {
  const double money = getMoneyDue(lord), food = getFoodDue(lord);
  if (money > 0) {
    settleMoney(lord, moneyAccount::scottare, -money);
    settleMoney(holder, moneyAccount::influenceSacrifice, money,
                {.name = lord->InfluenceName, .note = "诸侯向朝廷上交税赋·收"});
  }
  if (food > 0) {
    settleFood(lord, foodAccount::scottare, -food);
    settleFood(holder, foodAccount::influenceSacrifice, food,
               {.name = lord->InfluenceName, .note = "诸侯向朝廷上供粮草·收"});
  }
}

bool isRearCourtSupplied(Hero king) {
  const City palace = getPlayersPalace(king);
  return palace && palace->extra.king_palace.support_enough[std::size_t(Tribute::rearCourt) - 1] > 0;
}

std::vector<Influence> getLordsOfTheCourt(Influence holder) {
  return filtered(getAllInfluence2Show(holder.story()),
                  [&](Influence lord) { return lord != holder && isOfHeartland(lord); });
}

}  // namespace

void refreshKingEffect(Hero king) {
  if (!getPlayersCourtCity(king)) return;
  std::vector<std::pair<Hero, double>> weights;
  for (Hero official : getOffical2King(king))
    weights.emplace_back(official, getMathSQRT(getOfficalPowerValue2King(official, king)));
  for (Hero woman : getWife2King(king)) weights.emplace_back(woman, getMathSQRT(getWifePowerValue2King(woman, king)));
  const auto support = [&](Influence faction) {
    return sumOf(weights, [&](const auto& member) {
      return member.second * getKingCommont2Influence(member.first, king, faction);
    });
  };
  const std::vector<Influence> factions = getAllInfluence2Show(king.story());
  const double total = sumOf(factions, support);
  for (Influence faction : factions)
    setInfluenceOpinion2King(faction, kinBonus(faction, king) + std::ceil(ratio(100 * support(faction), total)));
}

double getExpectedDues(Influence holder) {
  return isRearCourtSupplied(getKing(holder)) ? sumOf(getLordsOfTheCourt(holder), getMoneyDue) : 0;
}

double getExpectedFoodDues(Influence holder) {
  return isRearCourtSupplied(getKing(holder)) ? sumOf(getLordsOfTheCourt(holder), getFoodDue) : 0;
}

void refreshKingEffect2(Hero king) {
  if (!isRearCourtSupplied(king)) return;
  StoryInfo& story = king.story();
  const Influence holder = story.player();
  for (Hero officer : getInfluenceHero(holder))
    if (officer != holder.Leader()) setHeroGoodOpinion(officer, fondness(officer));
  hastenWorks(story);
  for (Influence lord : getLordsOfTheCourt(holder)) collectDues(lord, holder);
}
