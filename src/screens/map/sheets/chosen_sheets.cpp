/*
 * Shows a sheet about a city chosen on the map. ChosenSheet holds what such sheets share: the head
 * with portrait and faction colour, the slide into view and the keys; PlaceSheet fills in the
 * city's figures. openPlaceSheet puts it into the common window container, which a press on a bar
 * button empties.
 */
#include "screens/map/sheets/chosen_sheets.hpp"

#include "base/number_text.hpp"
#include "realm/city/garrison.hpp"
#include "realm/city/place.hpp"
#include "realm/city/region.hpp"
#include "realm/city/residents.hpp"
#include "realm/governing/city_events.hpp"
#include "realm/officer/portrait.hpp"
#include "screens/global/global.hpp"
#include "screens/map/map.hpp"
#include "screens/map/markers/artworks.hpp"
#include "screens/to_come.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"

namespace {

class ChosenSheet : public stage::Window {
 protected:
  // `window` is kept as a view and read only when \"more\" is pressed, so its text must outlive
  // the sheet.
  ChosenSheet(std::string layout, std::string_view window)
      : Window({.layout = std::move(layout), .place = lowerSheet, .raise = aboveSmallMap}), window_(window) {}

  // Both faction and hero may be missing: the sheet then says that the place has no master or the
  // post is vacant, and \"nobody\" takes the portrait's place.
  void fillHead(const std::string& name, const std::string& about, Influence faction, Hero hero,
                const std::string& post) {
    texts({{"name", name},
           {"about", about},
           {"faction", faction ? faction->InfluenceName : "无主"},
           {"hero", hero ? post + " " + hero.FullName() : post + "出缺"}});
    picture("portrait", hero ? getHeroIcon(hero, true) : "", stage::Fit::cover);
    show("nobody", !hero);
    auto& colour = piece<stage::Holder>("colour");
    // Emptied first, so that filling the sheet again does not pile up boxes.
    colour.removeAll();
    colour.make<stage::Shape>(stage::Shape::box, colour.w, colour.h, colourOf(faction));
    button("more", [this] { notYet(window_); });
  }

 private:
  static constexpr double aboveSmallMap = 350;
  bool takes(const std::string& key) override { return moveMapByKey(key); }
  void opened() override {
    // It starts a quarter of its width to the left and slides to 0 in .15: a sheet 400 wide starts
    // at -100.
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
           {"event", getCityEvent(city_)}});
  }
  City city_;
};

}  // namespace

void openPlaceSheet(City city, std::string_view window) {
  stage::open<PlaceSheet>(global().winContainer, city, window);
}
