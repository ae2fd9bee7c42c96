// What a ruler does when his armies eat more than he has: he picks whom he can spare, and sees how long the food would
// last.
#include "base/number_text.hpp"
#include "realm/throne/army/garrison_orders.hpp"
#include "realm/throne/army/saving_food.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/army/upkeep.hpp"
#include "realm/world/city/garrison.hpp"
#include "screens/armies/army_words.hpp"
#include "screens/armies/war_commands.hpp"
#include "toolkit/orders/order_form.hpp"

namespace {

std::string armyNote(Army army) {
  return fmt::format("{} · {} · 日耗 {}", getArmyDoing(army), doNumber(getArmyCount(army), "人"),
                     doNumber(useFoodPerTurn(army), "石"));
}

std::string garrisonNote(City city) { return "驻军 " + doNumber(city->ArmyCount, "人"); }

OrderForm recallForm(Influence faction) {
  OrderForm form("召回部队", "images/event/homecoming", "在外的部队耗粮数倍于城中。令其就近回城；待命的列在最前。");
  auto& order = form.fills(ArmiesRecall{faction});
  form.choice("部队", order.armies, choicesOf(order.candidates(), armyNote)).suggests(0);
  return form;
}

OrderForm disbandForm(Influence faction) {
  OrderForm form("解散部队", "images/event/homecoming",
                 "城中的部队编入驻军，在外的就近还乡，将领回城。远离边境的列在最前。");
  auto& order = form.fills(ArmiesDisband{faction});
  form.choice("部队", order.armies, choicesOf(order.candidates(), armyNote)).suggests(0);
  form.confirms = [&order] { return fmt::format("解散{}支部队", order.armies.size()); };
  return form;
}

OrderForm garrisonForm(Influence faction) {
  constexpr double half = 50;
  OrderForm form("各城裁军", "images/event/homecoming", "让各城的一部分驻军解甲归田，重新成为百姓。");
  auto& order = form.fills(GarrisonsDismissal{.faction = faction, .percent = half});
  form.choice("城池", order.cities, choicesOf(order.candidates(), garrisonNote)).suggests(0);
  form.amount("裁去", order.percent, Limits{100}).in("%");
  return form;
}

}  // namespace

void openFoodSaving(PlayedGame game) {
  const Influence faction = game.player();
  openCommands("节粮", {recallForm(faction), disbandForm(faction), garrisonForm(faction)}, game,
               ArmiesRecall{faction}.candidates().empty());
}

void openCitySoldierDismiss(City city, PlayedGame game) {
  OrderForm form("本城裁军", "images/event/homecoming", "让驻军解甲归田。他们不再吃军粮，重新成为本城的百姓。");
  auto& order = form.fills(CitySoldierDismiss{city});
  form.amount("人数", order.men, Limits{order.mostMen()}).in("人");
  openCommands("裁军", {form, garrisonForm(game.player())}, game);
}
