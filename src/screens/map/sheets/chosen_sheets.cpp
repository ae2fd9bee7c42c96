#include "screens/map/sheets/chosen_sheets.hpp"

#include "base/number_text.hpp"
#include "realm/army/army.hpp"
#include "realm/army/orders.hpp"
#include "realm/army/reach.hpp"
#include "realm/army/troops.hpp"
#include "realm/city/garrison.hpp"
#include "realm/city/place.hpp"
#include "realm/city/region.hpp"
#include "realm/city/residents.hpp"
#include "realm/officer/portrait.hpp"
#include "screens/global/global.hpp"
#include "screens/global/messages.hpp"
#include "screens/map/map.hpp"
#include "screens/map/markers/artworks.hpp"
#include "screens/to_come.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"

namespace {

class ChosenSheet : public stage::Window {
 protected:
  ChosenSheet(std::string layout, std::string_view window)
      : Window({.layout = std::move(layout), .place = lowerSheet, .raise = aboveSmallMap}), window_(window) {}

  void fillHead(const std::string& name, const std::string& about, Influence faction, Hero hero,
                const std::string& post) {
    texts({{"name", name},
           {"about", about},
           {"faction", faction ? faction->InfluenceName : "无主"},
           {"hero", hero ? post + " " + hero.FullName() : post + "出缺"}});
    picture("portrait", hero ? getHeroIcon(hero, true) : "", stage::Fit::cover);
    show("nobody", !hero);
    auto& colour = piece<stage::Holder>("colour");
    colour.removeAll();
    colour.make<stage::Shape>(stage::Shape::box, colour.w, colour.h, colourOf(faction));
    button("more", [this] { notYet(window_); });
  }

 private:
  static constexpr double aboveSmallMap = 350;
  bool takes(const std::string& key) override { return moveMapByKey(key); }
  void opened() override {
    layout().x = -layout().designWidth / 4;
    stage()->clock.tween(layout(), &Node::x, 0, .15, stage::Ease::smooth);
  }
  std::string_view window_;
};

class PlaceSheet : public ChosenSheet {
 public:
  PlaceSheet(City city, std::string_view window) : ChosenSheet("map/placesheet", window), city_(city) {}

 private:
  void fill() override {
    fillHead(city_.Name(), getCityAreaName(city_) + " · " + getCityLook(city_), city_.influence(), city_.Leader(),
             "太守");
    texts({{"people", doNumber(city_->People)},
           {"defenders", doNumber(getArmyCount2Defense(city_))},
           {"walls", numberText(city_->ChengFang)},
           {"officials", std::to_string(getCityHero2Offical(city_).size())},
           {"level", getLevelName(city_)},
           {"event", city_.story().reference.city_event[city_->EventID].Event}});
  }
  City city_;
};

void changeRoute(Army army, const PathChoice& choice) {
  const RouteVerdict verdict = judgeRouteChange(army, choice);
  if (!verdict.refusal.empty()) addInformationWin({.content = verdict.refusal, .hero = army.Leader()});
  if (!verdict.order) return;
  const auto give = [army, order = *verdict.order] {
    applyRouteChange(army, order);
    addInformationWin({.content = order.reply, .hero = army.Leader()});
  };
  verdict.order->question.empty() ? give() : confirm(verdict.order->question, give);
}

class ArmySheet : public ChosenSheet {
 public:
  ArmySheet(Army army, std::string_view window) : ChosenSheet("map/armysheet", window), army_(army) {}

 private:
  void fill() override {
    fillHead(army_->Name, getArmyType(army_) + " · " + describeErrand(army_), army_.influence(), army_.Leader(),
             "主将");
    texts({{"men", doNumber(getArmyCount(army_))},
           {"hurt", doNumber(getHurtSoldier(army_))},
           {"morale", numberText(army_->Morale)},
           {"speed", numberText(getArmySpeed(army_))}});
    button(
        "edit_path", [this] { pickRoute(); }, isRouteChangeEnabled(army_));
    button("show_path", [this] { showArmyPath2(army_->MovePath, army_->extra.moved_position); });
  }

  void pickRoute() {
    const auto chosen = [army = army_](const std::optional<PathChoice>& choice) {
      if (choice) changeRoute(army, *choice);
    };
    initMoveContainer({.start = army_.point(), .range = getArmyAttackRange2(army_), .chosen = chosen});
    close();
  }

  Army army_;
};

}  // namespace

void openPlaceSheet(City city, std::string_view window) {
  stage::open<PlaceSheet>(global().winContainer, city, window);
}
void openArmySheet(Army army, std::string_view window) { stage::open<ArmySheet>(global().winContainer, army, window); }
