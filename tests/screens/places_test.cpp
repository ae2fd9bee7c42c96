/*
 * Opens the windows of cities, facilities and buildings in a running game and taps what they
 * offer. A checksum of the story, taken before and after, shows whether something was changed.
 * Windows and questions live in two containers, so the tests watch both and use stepBackTo to
 * return to a known number of windows between taps. The places needed are raised beside or inside
 * the player's capital.
 */
#include "screens/places/places.hpp"

#include <set>

#include "application.hpp"
#include "realm/affairs/governing/buildings.hpp"
#include "realm/affairs/governing/founding.hpp"
#include "realm/throne/places/building_events.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "screens/map/affairs.hpp"
#include "stage/button.hpp"
#include "store/check.hpp"

namespace {

struct PlaceWindows : ApplicationTest {
  static bool isAsked() { return !global().infoContainer.children().empty(); }

  // Beside the capital.
  static City raise(Id look) {
    // The new place takes area and owner from the capital, so it belongs to the player and opens
    // with the owner's buttons.
    const City capital = getCapital(story().player());
    CityRow row;
    row.Name = story().reference.city_look[look].Level;
    const City facility = addCity(story(), row);
    facility.LookID(look);
    facility.AreaID(capital->AreaID);
    facility.InfluenceID(capital->InfluenceID);
    facility.edit().LevelID = "L3"_id;
    facility.edit().PositionX = capital->PositionX + 128;
    facility.edit().PositionY = capital->PositionY;
    facility.People(500);
    findNeighbours(facility);
    return facility;
  }

  void stepBackTo(std::size_t count) {
    // Questions go before windows. One that can be cancelled is cancelled, so that stepping back
    // does not carry out what a button proposed.
    while (isAsked()) {
      ASSERT_TRUE(plays(play->driver.reads("取消") ? "tap 取消" : "key Return"));
    }
    while (windows() > count) global().winContainer.children().back()->remove();
    ASSERT_TRUE(plays("wait 50"));
  }

  static std::vector<std::string> buttonsIn(const char* holder) {
    std::vector<std::string> names;
    // Looks into the lowest window, so the facility's own must be the first one open. Disabled
    // buttons are left out, as a tap on them could not be expected to do anything.
    for (const stage::Ref& piece :
         global().winContainer.children().front()->children().back()->find(holder)->children())
      if (static_cast<stage::Button&>(*piece).enabled()) names.push_back(piece->name());
    return names;
  }
};

TEST_F(PlaceWindows, EveryPlaceOpensOrSaysWhyNotToOwnerStrangerAndWatcher) {
  for (const char* faction : {"Z1", "GOD"}) {
    startAs(faction);
    const std::string before = checksum(story());
    // One visit for each pair of window function and ownership: a second place of the same kind
    // and side would only open the same window again.
    std::set<std::pair<PlaceOpener, bool>> seen;
    for (City place : story().cities.all()) {
      SCOPED_TRACE(place.Name());
      const CityAffair affair = getCityAffair(place);
      // An outpost is the one kind of place that may have neither a window nor a reason.
      EXPECT_TRUE(affair.window || !affair.message.empty() || place.isMatchCityLook(Look::outpost));
      if (!affair.window || !seen.emplace(affair.window, isCity2Player(place)).second) continue;
      showCityAffair(place, game());
      ASSERT_TRUE(plays("wait 50"));
      EXPECT_EQ(windows(), 1u);
      stepBackTo(0);
    }
    // Opening the windows and stepping back out of them must leave the story untouched, for a
    // player as for the watcher GOD.
    EXPECT_EQ(checksum(story()), before);
  }
}

TEST_F(PlaceWindows, EveryButtonOfEveryFacilityDoesSomething) {
  startAs("Z1");
  // Kept across all facilities, so a button name that several of them share is tapped only at the
  // first.
  std::set<std::string> tried;
  for (const CityLookRow& look : story().reference.city_look) {
    if (!look.ID.text().starts_with('N') ||
        isOneOf(look.ID, {builtLook::newCity, builtLook::pasture, builtLook::fishery}))
      continue;
    SCOPED_TRACE(look.Level);
    const City facility = raise(look.ID);
    showCityAffair(facility, game());
    ASSERT_TRUE(plays("until 拆除"));
    for (const char* holder : {"cards", "tools", "actions"})
      for (const std::string& name : buttonsIn(holder)) {
        if (!tried.insert(name).second) continue;
        // Taken anew for each button, since an earlier tap may have changed the story for good.
        const std::string before = checksum(story());
        ASSERT_TRUE(plays("tap " + name));
        // More than one window, because the facility's own stays open beneath whatever the button
        // brings up.
        EXPECT_TRUE(windows() > 1 || isAsked() || checksum(story()) != before) << name;
        stepBackTo(1);
      }
    ASSERT_TRUE(plays("tap city_clear\ntap 确定\nuntil 已被拆除\nkey Return\nwait 50"));
    // The handle turns false once its row is gone from the story.
    EXPECT_FALSE(facility);
    EXPECT_EQ(windows(), 0u);
  }
}

TEST_F(PlaceWindows, AWorkshopTakesUpAGoodAndNamesOrClearsItsChiefOne) {
  startAs("Z1");
  const City workshop = raise(builtLook::workshops);
  showCityAffair(workshop, game());
  ASSERT_TRUE(plays("tap introduce\ntap 稻米\ntap 选定\ntap 确定\nuntil 本坊已引入稻米\nkey Return\nuntil 本季已引入"));
  // The first tap picks a chief good with the arrow key; the next script clears it in the same
  // window, which stays open throughout.
  ASSERT_TRUE(plays("tap strength_produce\nkey Down\ntap 选定\ngone 未指定"));
  EXPECT_TRUE(getStrengthProduce(story().player(), workshop->ID));
  EXPECT_TRUE(plays("tap strength_produce\ntap 清除\nuntil 未指定"));
  EXPECT_EQ(windows(), 1u);
}

TEST_F(PlaceWindows, ABuildingsWindowClosesWhenOnlyItsPlotIsLeft) {
  startAs("Z1");
  const City building = raiseBuilding(getCapital(story().player()), "L116"_id);
  // With this at 0 the demolition leaves the building's row in place as a vacant plot, unlike the
  // facilities above, whose row disappears. The window has to close in both cases.
  building.edit().extra.delete_enabled = 0;
  openBuilding(building, game());
  ASSERT_TRUE(plays("tap city_clear\ntap 确定\nuntil 已被拆除\nkey Return\nwait 50"));
  EXPECT_TRUE(isVacantPlot(building));
  EXPECT_EQ(windows(), 0u);
}

TEST_F(PlaceWindows, ABuildingsEventIsSpentEvenWhenTurnedDown) {
  startAs("Z1");
  const auto hasEvent = [](City place) { return isCity2Player(place) && getBuildingEvent(place); };
  const City capital = getCapital(story().player());
  // Raises one building after another until one of them has an event. The check comes before each
  // step, so nothing more is built after that.
  for (const CityLookRow& look : story().reference.city_look)
    if (story().cities.where(hasEvent).empty() && isMatchCityLook(look.ID, Look::cityBuilding))
      buildInCity(capital, look.ID);
  const City building = story().cities.where(hasEvent).at(0);
  const double money = story().player()->Money;
  openBuilding(building, game());
  // The second tap on event finds nothing: cancelling used the event up, although no money was
  // spent.
  EXPECT_TRUE(plays("until 求见\ntap event\ntap 取消\nuntil 本旬无事\ntap event\nuntil 暂无发现任何事件。"));
  EXPECT_EQ(story().player()->Money, money);
  EXPECT_EQ(getBuildingEvent(building), nullptr);
}

}  // namespace
