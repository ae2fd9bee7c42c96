#include "screens/armies/order_window.hpp"

#include "base/text.hpp"
#include "toolkit/dialogs/keypad.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/orders/price_view.hpp"

using namespace stage;

OrderWindow::OrderWindow(std::string layout, PlayedGame game)
    : Window({.layout = std::move(layout), .closesAtVeil = false}), game_(game) {}

void OrderWindow::putAmount(const std::string& holder, const std::string& title, AmountControl control) {
  auto& place = piece<Holder>(holder);
  const Node* focused = stage()->focused();
  const std::string focusName = focused && place.contains(*focused) ? focused->name() : "";
  place.removeAll();
  control.name = "amount";
  control.set = whileOpen([this, set = control.set](double amount) {
    set(amount);
    refill();
  });
  control.type = [request = AmountRequest{.max = control.most, .reset = control.value, .title = title},
                  set = control.set] { askForAmount(request, set); };
  Node& row = place.make<Node>();
  amounts_.put(Put(row), {0, 0, place.w, place.h}, control);
  if (Node* same = focusName.empty() ? nullptr : row.child(focusName)) stage()->focus(same);
}

void OrderWindow::putPriceOf(const Command& command) {
  auto& place = piece<Holder>("price");
  place.removeAll();
  Node& lines = place.make<Node>();
  lines.y = (place.h - putPrice(Put(lines), place.w, command.price(), command.payer())) / 2;
}

void OrderWindow::remark(std::vector<std::string> remarks, const std::string& otherwise) {
  constexpr std::size_t room = 3;  // lines
  std::erase(remarks, "");
  remarks.resize(std::min(remarks.size(), room));
  text("obstacle", remarks.empty() ? otherwise : join(remarks, "\n"));
}

void OrderWindow::give(const Command& command, const std::function<void(const std::string&)>& done) {
  const Outcome outcome = game_.carryOut(command);
  if (!outcome.done) return alert(outcome.text);
  const Ref self = shared_from_this();
  close();
  done(outcome.text);
}
