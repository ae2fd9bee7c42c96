// Where each advice of the counsellor leads.
#include "base/extremes.hpp"
#include "base/lists.hpp"
#include "realm/faction/faction.hpp"
#include "realm/governing/city_events.hpp"
#include "realm/orders/marching.hpp"
#include "realm/orders/markets.hpp"
#include "realm/orders/recruiting.hpp"
#include "realm/steward/advice.hpp"
#include "realm/works/upkeep.hpp"
#include "screens/achievements/achievement_list.hpp"
#include "screens/armies/war_commands.hpp"
#include "screens/city/city_window.hpp"
#include "screens/city/commands.hpp"
#include "screens/commands/city_commands.hpp"
#include "screens/commands/money_commands.hpp"
#include "screens/commands/people_commands.hpp"
#include "screens/factions/territory_view.hpp"
#include "screens/lists/accounts.hpp"
#include "screens/map/affairs.hpp"
#include "screens/steward/steward.hpp"
#include "screens/trade/trade_commands.hpp"
#include "store/story.hpp"

namespace {

void openMarchToBorder(City city, PlayedGame game) {
  const std::vector<CityArmyGo> marches = MarchToBorder{game.player(), {city}}.marches();
  marches.empty() ? openCityArmyGo(city, game) : openMarch(marches.front(), game);
}

void openEasyPrize(City city, PlayedGame game) {
  const std::optional<CityArmyGo> march = findEasyPrize(city);
  march ? openMarch(*march, game) : openCityArmyGo(city, game);
}

// With those whose people sell most, or can pay for most.
template <class Deal> void openGrainDeal(const char* command, PlayedGame game) {
  const City partner =
      greatestOf(getInfluenceCity(game.player(), Look::mainCity), [](City city) { return Deal{city}.mostFood(); });
  partner ? giveCityCommand(command, partner, game) : openInfluenceFood(game);
}
void buyGrain(PlayedGame game) { openGrainDeal<BuyInfluenceFood>(cityCommand::buyFood, game); }
void sellGrain(PlayedGame game) { openGrainDeal<SellInfluenceFood>(cityCommand::sellFood, game); }

// The first that is possible of what getAdvice() counts on.
bool sendHelp(City city, PlayedGame game) {
  if (openRelief(city, game) || openReinforcement(city, game)) return true;
  const bool canRecruit = ArmyRecruit{city}.whyNotHere().empty();
  if (canRecruit) giveCityCommand(cityCommand::recruit, city, game);
  return canRecruit;
}

// Nothing but time brings more people.
void supplyWork(City city, PlayedGame game) {
  const WorkShortage shortage = findWorkShortage(city);
  switch (shortage.kind) {
    case WorkShortage::money: return openMoneyForecast(game);
    case WorkShortage::food: return buyGrain(game);
    case WorkShortage::reserves: return openConscription(city, game);
    case WorkShortage::goods: return openPurchaseOf(shortage.good, city, game);
    default: return giveCityCommand(cityCommand::greatWorks, city, game);
  }
}

}  // namespace

void followAdvice(const Advice& advice, PlayedGame game) {
  if (isOneOf(advice.kind, {Advice::invasion, Advice::undefended}) && sendHelp(advice.city, game)) return;
  const bool isWar = isOneOf(advice.kind, {Advice::invasion, Advice::undefended, Advice::raid, Advice::readyArmies});
  if (isWar && advice.city.isMatchCityLook(Look::city)) openCityPage(advice.city, CityPage::war, game);
  else if (advice.kind == Advice::noGovernor) giveCityCommand(cityCommand::appointGovernor, advice.city, game);
  else if (advice.kind == Advice::nothingOnSale) openCityTradeList(advice.city, game);
  else if (advice.kind == Advice::stoppedWork) supplyWork(advice.city, game);
  else if (advice.army) goToArmy(advice.army, game);
  else if (advice.kind == Advice::crime) giveCityCommand(cityCommand::meeting, getCapital(game.player()), game);
  else if (advice.kind == Advice::calamity) giveGoverningCommand(getHarmedValue(advice.city), advice.city, game);
  else if (advice.kind == Advice::hunger) giveCityCommand(cityCommand::sellFood, advice.city, game);
  else if (advice.kind == Advice::easyPrize) openEasyPrize(advice.city, game);
  else if (advice.kind == Advice::idleArmies) openMarchToBorder(advice.city, game);
  else if (advice.city) showCityAffair(advice.city, game);
  else if (advice.hero) openRewardOf(advice.hero, game);
  else if (advice.kind == Advice::money) openMoneyForecast(game);
  else if (advice.kind == Advice::fullGranary) sellGrain(game);
  else if (advice.kind == Advice::ministers) openMinisters(game);
  else if (advice.kind == Advice::rewards) openAchievementList(game.story());
  else if (canBuyLackingFood(game.player())) buyGrain(game);
  else openFoodSaving(game);
}
