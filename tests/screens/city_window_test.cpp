#include "screens/city/city_window.hpp"

#include "application.hpp"
#include "realm/affairs/governing/buildings.hpp"
#include "realm/affairs/governing/slots.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/goods/stocks.hpp"
#include "screens/city/commands.hpp"
#include "screens/city/sites.hpp"
#include "screens/steward/steward.hpp"
#include "stage/button.hpp"
#include "store/check.hpp"
#include "store/cities.hpp"

namespace {

struct CityWindow : ApplicationTest {
  static stage::Node* piece(const std::string& path) {
    return global().winContainer.children().front()->children().back()->find(path);
  }

  // Taps it, expects something to come up, and steps back to the city window.
  void expectToOpen(const std::string& button) {
    ASSERT_TRUE(plays("tap " + button));
    EXPECT_TRUE(windows() > 1 || !global().infoContainer.children().empty()) << button;
    while (!global().infoContainer.children().empty()) {
      ASSERT_TRUE(plays(play->driver.reads("取消") ? "tap 取消" : "key Return"));
    }
    while (windows() > 1) {
      global().winContainer.children().back()->remove();
    }
    ASSERT_TRUE(plays("wait 50"));
  }
  void expectHeaderToOpen() {
    for (const char* name : {"show_data", "city_hero", "city_army", "city_store", "speciality_details", "city_update",
                             "city_defense", "show_area_hero_action", "show_area_food_status", "show_area_armycount",
                             "civillian", "show_offical", "show_area_city", "B002"})
      expectToOpen(name);
  }
};

TEST_F(CityWindow, EveryCommandInUseLeadsSomewhere) {
  startAs("Z1");
  const City capital = getCapital(story().player());
  openCityWindow(capital, game());
  for (int page = 1; page <= 9; ++page) {
    ASSERT_TRUE(page == 1 ? plays("wait 50") : plays(fmt::format("key {}", page)));
    for (const CityCommand* command : getCityCommands(capital, CityPage(page)))
      if (!command->dead || command->dead(capital).empty()) expectToOpen(command->name);
  }
}

TEST_F(CityWindow, LookingAtAnyKindOfPlaceChangesNothing) {
  startAs("Z1");
  const std::string before = checksum(story());
  const auto first = [](Look look, bool own) {
    return story()
        .cities.where([=](City city) { return city.isMatchCityLook(look) && isCity2Player(city) == own; })
        .at(0);
  };
  for (City place : {first(Look::plainCity, true), first(Look::pass, true), first(Look::port, false),
                     first(Look::nomadCourt, false), first(Look::farm, false)}) {
    SCOPED_TRACE(place.Name());
    openCityWindow(place, game());
    ASSERT_TRUE(plays(isCity2Player(place) ? "key 7\nkey 1\nkey 1" : "wait 50"));
    EXPECT_EQ(piece("menu02")->visible, isCity2Player(place));
    expectHeaderToOpen();
    ASSERT_TRUE(plays("key Escape"));
  }
  EXPECT_EQ(checksum(story()), before);
}

TEST_F(CityWindow, ACommandThatIsUsedUpSaysWhyAndDoesNotReact) {
  startAs("Z1");
  const City city = cityNamed("咸阳");
  city.edit().NongYe = 999;
  city.edit().extra.modify_tax = 1;
  openCityWindow(city, game());
  ASSERT_TRUE(plays("key 2\nuntil 已达顶峰\nuntil 本年度税率已改"));
  for (const char* name : {"menu22", "menu23", "menu210", "menu24"})
    EXPECT_EQ(static_cast<stage::Button*>(piece("page")->child(name))->enabled(), name == std::string("menu24"))
        << name;
}

TEST_F(CityWindow, ACalamityLeadsToTheWorkThatHealsIt) {
  startAs("Z36");
  const City city = getCapital(story().player());
  city.edit().EventID = cityEvent::locusts;
  openCityWindow(city, game());
  EXPECT_TRUE(plays("tap 本城遭逢蝗灾\nuntil 农业越高\nkey Escape\nkey Escape"));
  openCounsellorSugestion(game());
  EXPECT_TRUE(plays("tap 正逢蝗灾\nuntil 农业越高"));
}

TEST_F(CityWindow, TheGuideTakesTheFirstTapsAndComesOnce) {
  startAs("Z1");
  global().myMember.GameHelp = 1;
  openCityWindow(cityNamed("咸阳"), game());
  ASSERT_TRUE(plays("key 2\ntap help_win\ntap help_win\nkey Return"));
  EXPECT_FALSE(reads("安抚百姓"));
  ASSERT_TRUE(plays("tap help_win\ntap menu02\nuntil 安抚百姓\nkey Escape"));
  openCityWindow(cityNamed("咸阳"), game());
  EXPECT_TRUE(plays("tap menu02\nuntil 安抚百姓"));
}

TEST_F(CityWindow, EverySiteOfTheScenarioHasAWardOfItsOwnAndKeepsItWhenBuiltOn) {
  startAs("Z1");
  for (City city : getAllCity(story(), Look::mainCity)) {
    std::set<int> wards;
    const std::vector<CitySite> sites = getCitySites(city);
    for (const CitySite& site : sites) wards.insert(site.ward);
    EXPECT_FALSE(sites.empty()) << city.Name();
    EXPECT_TRUE(wards.size() == sites.size() && !wards.contains(-1)) << city.Name();
  }
  const City city = cityNamed("咸阳");
  const auto wardsByLook = [&] {
    std::map<std::string, int> wards;
    for (const CitySite& site : getCitySites(city)) wards[site.look.text()] = site.ward;
    return wards;
  };
  const auto before = wardsByLook();
  const BuildingPrice price = getBuildingPrice(story(), getCitySlots(city));
  story().player().edit().Money = price.money;
  receiveGoods(city, price.goods);
  ASSERT_TRUE(buildAllInCity(city, getCitySlots(city)));
  EXPECT_EQ(wardsByLook(), before);
}

}  // namespace
