#include "realm/affairs/battle/spoils.hpp"

#include "base/numbers.hpp"
#include "realm/affairs/dynasty/dissolution.hpp"
#include "realm/world/army/upkeep.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/officer/history.hpp"
#include "store/history.hpp"
#include "store/story.hpp"

namespace {

constexpr RewardShares sharesOfCity{0.6, 0.4, 0, 0};

LedgerItem itemOf(const Victor& victor) { return {.city = victor.city->ID, .army = victor.army->ID}; }

std::vector<PostHolder> leadersOf(const Victor& victor) {
  if (!victor.isCity) return getPostHolders(victor.army);
  return victor.leader() ? std::vector<PostHolder>{{victor.leader()}} : std::vector<PostHolder>{};
}

}  // namespace

Victor::Victor(const Combatant& winner) : Combatant(winner), purse(city) {
  if (army && faction()) purse = getArmyMoney2City(army);
}

void payReward(const Victor& victor, double reward, RewardShares shares) {
  if (!victor.faction()) return;
  if (victor.isCity) shares = sharesOfCity;
  const double forPurse = victor.purse ? roundHalfUp(reward * shares.purse) : 0;
  double due = forPurse;
  for (const PostHolder& holder : leadersOf(victor))
    due += roundHalfUp(reward * holder.of(shares.leader, shares.lieutenant, shares.counsellor));
  const double paid = settleMoney(victor.faction(), moneyAccount::reward, due, itemOf(victor));
  victor.purse.edit().extra.money += victor.isCity ? paid : std::min(paid, forPurse);
}

void payForCaptures(const Victor& victor, double reward) {
  if (reward > 0) payReward(victor, reward, {0.4, 0.2, 0.2, 0.2});
}

void takeBooty(const Victor& victor, double money, double food) {
  if (!victor.faction()) return;
  if (money > 0) settleMoney(victor.faction(), moneyAccount::surrender, money, itemOf(victor));
  if (food > 0) settleFood(victor.faction(), foodAccount::surrender, food, itemOf(victor));
}

void honourLastBlow(const Victor& victor, Influence ended) {
  recordFall(ended, victor.faction(), greatTurn::destruction);
  for (const PostHolder& holder : leadersOf(victor)) {
    const char* post = victor.isCity ? "太守" : holder.of("主帅", "副将", "军师");
    setHistory(holder.hero, victor.story().round(),
               "作为【" + victor.name() + "】" + post + "给予" + ended->InfluenceName + "最后一击。",
               LifeEvent::factionDestroyed);
  }
}
