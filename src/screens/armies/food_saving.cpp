// What a ruler does when his armies eat more than he has.
#include "base/number_text.hpp"
#include "realm/affairs/treasury/food_forecast.hpp"
#include "realm/throne/army/garrison_orders.hpp"
#include "realm/throne/army/saving_food.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/army/upkeep.hpp"
#include "realm/world/city/garrison.hpp"
#include "screens/armies/army_words.hpp"
#include "screens/armies/war_commands.hpp"
#include "toolkit/orders/order_form.hpp"

namespace {

// With how many of the first the order saves that much a day.
template <class Order, class Eater>
int countToSave(double aDay, const Order& order, std::vector<Eater> Order::*chosen, const std::vector<Eater>& eaters) {
  int count = 0;
  for (double saved = 0; saved < aDay && count < std::ssize(eaters); ++count) {
    Order one = order;
    one.*chosen = {eaters[count]};
    saved += one.savedADay();
  }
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
  form.choice("部队", order.armies, choicesOf(armies, armyNote))
      .suggests(countToSave(aDay, order, &ArmiesDisband::armies, armies));
  form.confirms = [&order] { return fmt::format("解散{}支部队", order.armies.size()); };
  return form;
}

OrderForm garrisonForm(Influence faction, double aDay) {
  constexpr double half = 50;
  OrderForm form("各城裁军", "images/event/homecoming", "让各城的一部分驻军解甲归田，重新成为百姓。");
  auto& order = form.fills(GarrisonsDismissal{.faction = faction, .percent = half});
  const std::vector<City> cities = order.candidates();
  form.choice("城池", order.cities, choicesOf(cities, garrisonNote))
      .suggests(countToSave(aDay, order, &GarrisonsDismissal::cities, cities));
  form.amount("裁去", order.percent, Limits{100}).in("%");
  return form;
}

}  // namespace

void openFoodSaving(PlayedGame game) {
  const Influence faction = game.player();
  const double aDay = forecastFood(faction).tooMuchADay;
  const std::vector<OrderForm> forms{recallForm(faction), disbandForm(faction, aDay), garrisonForm(faction, aDay)};
  const bool hasIdleArmies = forms.front().fields.front().suggested > 0;
  openCommands("节粮", forms, game, hasIdleArmies ? 0 : 1);
}

void openCitySoldierDismiss(City city, PlayedGame game) {
  OrderForm form("本城裁军", "images/event/homecoming", "让驻军解甲归田。他们不再吃军粮，重新成为本城的百姓。");
  auto& order = form.fills(CitySoldierDismiss{city});
  form.amount("人数", order.men, Limits{order.mostMen()}).in("人");
  const Influence faction = game.player();
  openCommands("裁军", {form, garrisonForm(faction, forecastFood(faction).tooMuchADay)}, game);
}
