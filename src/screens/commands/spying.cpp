#include "realm/throne/diplomacy/spying.hpp"

#include <fmt/format.h>

#include "realm/affairs/life/allegiance.hpp"
#include "screens/commands/ruler_commands.hpp"
#include "store/story.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/orders/order_form.hpp"

namespace {

std::string coverOf(Hero agent) {
  return fmt::format("{} · {} · 已潜伏{}旬", getWhereaboutsText(agent),
                     agent.influence() ? "仕于" + agent.influence()->InfluenceName : "尚未起用",
                     agent.story().round() - getUndercoverRounds(agent));
}

OrderForm sendingForm(City city) {
  OrderForm form("派遣", "images/event/secret-meeting",
                 "一名官员佯作与我方反目，潜入他国。得到起用之后，便可从中策反。");
  auto& order = form.fills(SendAgent{city});
  form.facts = OrderForm::Facts{{"在外卧底", fmt::format("{}人", getAgents(city.influence()).size())}};
  form.confirms = [&order] {
    return "派【" + order.officer.FullName() + "】潜入【" + order.target->InfluenceName + "】";
  };
  form.choice("卧底", order.officer, choicesOf(order.candidates()));
  form.choice("潜入", order.target, choicesOf(order.targets())).suggests(1);
  return form;
}

OrderForm recallingForm(City city) {
  OrderForm form("召回", "images/event/messenger", "卧底即刻回到本城，重新为我方效力。");
  auto& order = form.fills(RecallAgents{city});
  form.choice("卧底", order.agents, choicesOf(getAgents(city.influence()), coverOf)).suggests(0);
  return form;
}

OrderForm incitingForm(City city) {
  OrderForm form("策反", "images/event/rebellion", "已得他国起用的卧底，可以暗中游说与他交好的太守和将领。");
  auto& order = form.fills(InciteMutiny{city});
  form.choice("卧底", order.agent, choicesOf(order.insiders(), coverOf));
  return form;
}

}  // namespace

void openInfluenceUndercover(City city, PlayedGame game) {
  openCommands("卧底", {sendingForm(city), recallingForm(city), incitingForm(city)}, game);
}
