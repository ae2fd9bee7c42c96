#include "screens/commands/stopping.hpp"

#include "realm/throne/orders/stopping.hpp"
#include "toolkit/global/messages.hpp"

void askToStop(Action action, const std::string& what, PlayedGame game) {
  confirm("主公，即将终止【" + what + "】，是否执行？", [=, id = action->ID] {
    giveCommand(StopAction{game.player(), id}, game);
  });
}

OrderForm stoppingForm(const OrderForm& starting, Choices running) {
  OrderForm form("终止", starting.picture, "已经花去的钱粮物资不再退还，已在途中的照常送达。");
  auto& order = form.fills(StopAction{starting.command.payer()});
  form.place = starting.place;
  form.confirms = [&order, running] {
    return "终止【" + std::ranges::find(running, order.action, &Choice::id)->text + "】";
  };
  form.choice("事项", order.action, std::move(running)).suggests(1);
  return form;
}
