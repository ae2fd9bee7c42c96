// What a ruler does when his armies eat more than he has.
#include "base/number_text.hpp"
#include "realm/army/orders.hpp"
#include "realm/army/troops.hpp"
#include "realm/army/upkeep.hpp"
#include "realm/city/garrison.hpp"
#include "realm/faction/faction.hpp"
#include "realm/faction/food_forecast.hpp"
#include "realm/orders/garrison_orders.hpp"
#include "realm/orders/saving_food.hpp"
#include "screens/armies/army_words.hpp"
#include "screens/armies/war_commands.hpp"
#include "screens/orders/order_form.hpp"

namespace {

// How many of the first must eat nothing, so that the others can be fed.
template <class Eater> int countToSave(const std::vector<Eater>& eaters, double aDay) {
  int count = 0;
  for (double saved = 0; saved < aDay && count < std::ssize(eaters); ++count) saved += useFoodPerTurn(eaters[count]);
  return count;
}

std::string armyNote(Army army) {
  return fmt::format("{} · {} · 日耗 {}", getArmyDoing(army), doNumber(getArmyCount(army), "人"),
                     doNumber(useFoodPerTurn(army), "石"));
}

std::string garrisonNote(City city) { return "驻军 " + doNumber(city->ArmyCount, "人"); }

OrderForm recallForm(Influence faction) {
  OrderForm form("召回部队", "images/event/homecoming", "在外的部队耗粮数倍于城中。令其就近回城，待命的已先选上。");
  auto& order = form.fills(ArmiesRecall{faction});
  const std::vector<Army> armies = order.candidates();
  const auto isIdle = [](Army army) { return getOrder(army).kind == ArmyOrder::wait; };
  form.choice("部队", order.armies, choicesOf(armies, armyNote)).suggests(int(std::ranges::count_if(armies, isIdle)));
  return form;
}

OrderForm disbandForm(Influence faction, double aDay) {
  OrderForm form("解散部队", "images/event/homecoming",
                 "城中的部队编入驻军，在外的就近还乡，将领回城。远离边境的列在最前。");
  auto& order = form.fills(ArmiesDisband{faction});
  const std::vector<Army> armies = order.candidates();
  form.choice("部队", order.armies, choicesOf(armies, armyNote)).suggests(countToSave(armies, aDay));
  form.confirms = [&order] { return fmt::format("解散{}支部队", order.armies.size()); };
  return form;
}

OrderForm garrisonForm(Influence faction, double aDay) {
  constexpr double half = 50;
  OrderForm form("各城裁军", "images/event/homecoming", "让各城的一部分驻军解甲归田，重新成为百姓。");
  auto& order = form.fills(GarrisonsDismissal{faction});
  const std::vector<City> cities = order.candidates();
  form.choice("城池", order.cities, choicesOf(cities, garrisonNote)).suggests(countToSave(cities, aDay * 100 / half));
  form.amount("裁去", order.percent, Limits{100, half}).in("%");
  return form;
}

}  // namespace

void openFoodSaving(PlayedGame game) {
  const Influence faction = game.player();
  const double aDay = forecastFood(faction).tooMuchADay;
  openCommands("节粮", {recallForm(faction), disbandForm(faction, aDay), garrisonForm(faction, aDay)}, game);
}

void openCitySoldierDismiss(City city, PlayedGame game) {
  OrderForm form("本城裁军", "images/event/homecoming", "让驻军解甲归田。他们不再吃军粮，重新成为本城的百姓。");
  auto& order = form.fills(CitySoldierDismiss{city});
  form.amount("人数", order.men, Limits{order.mostMen()}).in("人");
  const Influence faction = game.player();
  openCommands("裁军", {form, garrisonForm(faction, forecastFood(faction).tooMuchADay)}, game);
}
