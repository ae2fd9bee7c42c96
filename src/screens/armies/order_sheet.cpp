#include "screens/armies/order_sheet.hpp"

#include "base/number_text.hpp"
#include "realm/world/army/troops.hpp"
#include "screens/armies/army_words.hpp"
#include "screens/map/map.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/officers/presence.hpp"
#include "toolkit/pictures/looks.hpp"

using namespace stage;

namespace {

class OrderSheet : public Window {
 public:
  OrderSheet(const std::string& layout, Army army, PlayedGame game, std::vector<SheetOrder> orders)
      : Window({.layout = "armies/" + layout, .place = lowerSheet, .raise = aboveSmallMap}),
        army_(army),
        game_(game),
        orders_(std::move(orders)) {}

 private:
  static constexpr double aboveSmallMap = 350;

  // On the left, unless it would hide the army there.
  double column() { return isOnRight_ ? stage()->unitsWide() - layout().designWidth : 0; }
  bool takes(const std::string& key) override { return moveMapByKey(key); }

  void fill() override {
    layout().x = column();
    const Influence faction = army_.influence();
    texts({{"name", army_->Name},
           {"about", getOwnerName(army_) + " · " + getArmyDoing(army_)},
           {"hero", army_.Leader().FullName()},
           {"men", figureText(getArmyCount(army_))},
           {"hurt", figureText(getHurtSoldier(army_))},
           {"morale", numberText(roundHalfUp(army_->Morale))}});
    putPortrait(piece<Holder>("portrait"), army_.Leader(), true);
    show("nobody", !army_.Leader());
    auto& colour = piece<Holder>("colour");
    colour.removeAll();
    Put(colour).rect({0, 0, colour.w, colour.h}, colourOf(faction));
    for (const SheetOrder& order : orders_) {
      const auto run = [army = army_, game = game_, run = order.run, close = whileOpen([this] { this->close(); })] {
        army ? run(army, game, close) : close();
      };
      button(order.button, run, order.refusal.empty());
      if (!order.caption.empty()) text(order.button, order.caption);
    }
  }

  void opened() override {
    constexpr double aroundArmy = 80;
    isOnRight_ = getColumnOnScreen(army_.point()) < layout().designWidth + aroundArmy;
    layout().x = column() + (isOnRight_ ? .25 : -.25) * layout().designWidth;
    stage()->clock.tween(layout(), &Node::x, column(), .15, Ease::smooth);
    tip_ = &layout().make<Node>();
    tip_->mouseEnabled = tip_->mouseChildren = false;
    for (const SheetOrder& order : orders_) {
      Button& shown = piece<Button>(order.button);
      for (On pointing : {On::over, On::press})
        shown.on(pointing, [this, &order, &shown](Event&) { tell(order, shown); });
      shown.on(On::out, [this](Event&) { tip_->removeAll(); });
    }
  }

  void tell(const SheetOrder& order, const Button& beside) {
    constexpr double widest = 1100, air = 24, gap = 12;
    const bool isRefused = !order.refusal.empty();
    tip_->removeAll();
    Skin& ground = Put(*tip_).skin({layout().designWidth + gap, beside.y, 0, beside.h}, "tip");
    Text& words = Put(*tip_).text({0, ground.y, widest, ground.h}, isRefused ? order.refusal : order.about,
                                  {.font = "small", .align = 'l', .colour = isRefused ? theme::warning : 0});
    ground.w = words.textWidth() + 2 * air;
    if (isOnRight_) ground.x = -gap - ground.w;
    words.x = ground.x + air;
  }

  Army army_;
  const PlayedGame game_;
  const std::vector<SheetOrder> orders_;
  Node* tip_ = nullptr;
  bool isOnRight_ = false;
};

}  // namespace

void openOrderSheet(const std::string& layout, Army army, PlayedGame game, std::vector<SheetOrder> orders) {
  open<OrderSheet>(global().winContainer, layout, army, game, std::move(orders));
}
