// The shipped scenario lets a lord who sets out to hold the rites, and to build a capital, come by what they take.
#include <gtest/gtest.h>

#include "realm/affairs/governing/buildings.hpp"
#include "realm/affairs/governing/production.hpp"
#include "realm/game/turn/unattended.hpp"
#include "realm/throne/rites/capital.hpp"
#include "realm/throne/rites/worship.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/story.hpp"
#include "support/scenario.hpp"

namespace {

TEST(RitesWithinReach, AShrineInEachTemplesDistrictSendsAllOfferings) {
  const auto game = newGame("Z1"_id, 1);
  for (const Sacrifice& sacrifice : getSacrifices()) {
    const City temple = game->cities[sacrifice.temple];
    for (City shrine : getCity2Area(temple, Look::landmark))
      for (int month = 0; month < 100; ++month) refreshSpeciality2View(shrine);
    for (const auto& [good, count] : getOfferings(temple.influence(), sacrifice)) {
      double sent = 0;
      for (City seat : getOwnMainCity2Area(temple)) sent += getCitySpecialityCount2Name(seat, good);
      EXPECT_GT(sent, count) << sacrifice.name << ' ' << good.text();
    }
  }
}

TEST(RitesWithinReach, TwoCitiesYieldAQuarterOfACapitalsMaterialsInAYear) {
  const auto game = newGame("Z1"_id, 4);
  for (Id seat : {"C001"_id, "C1125"_id}) {
    game->cities[seat].ArmyCount(200000);  // to keep them for that year
    for (Id kiln : {"L222"_id, "L203"_id, "L111"_id, "L188"_id}) ASSERT_TRUE(buildInCity(game->cities[seat], kiln));
  }
  for (int round = 0; round < roundsPerYear; ++round) playUnattended(*game);
  const CapitalSite site = getCapitalSites(game->player()).at(0);
  for (const Requirement& one : site.requirements)
    if (getSpeciality(*game, Id(one.label))) {
      EXPECT_GT(one.held, one.needed / 4) << one.label << ' ' << one.held << " of " << one.needed;
    }
}

}  // namespace
