#include "realm/game/difficulty/difficulty.hpp"

#include <gmock/gmock.h>

#include "base/lists.hpp"
#include "base/temporary_folder.hpp"
#include "realm/affairs/governing/owner.hpp"
#include "realm/game/turn/turn.hpp"
#include "realm/world/city/granary.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/faction/resources.hpp"
#include "store/factions.hpp"
#include "store/file.hpp"
#include "support/scenario.hpp"
#include "support/two_realms.hpp"

namespace {

class Terms : public TwoRealms {
 protected:
  void applyAnew(const Difficulty& choices) {
    story.config->rules.difficulty_set = 0;
    applyDifficulty(story, choices);
  }
};

TEST_F(Terms, TheDefaultsFillTreasuriesAndOpenRecordsAndLeaveTheRest) {
  const City seat = place("C1", han, R"({"People": 10000, "LevelID": "L4"})");
  setValues(seat, 100, 100);
  seat.edit().extra.money = 5;
  const Hero king = ruler("H1", seat), rival = ruler("H9", place("C2", chu));
  const Hero aide = officer("H2", seat);
  officer("H3", seat);
  han.edit().FarmLandSystem = "U4"_id;
  const double money = han->Money;

  story.reference.hero_identity.add({.ID = HeroIdentity::official, .Name = "官员"});

  applyDifficulty(story, {});

  EXPECT_EQ(seat->extra.money, 39400);
  EXPECT_EQ(seat->extra.earth, 1);
  EXPECT_EQ(seat->extra.private_fields, 0);
  EXPECT_EQ(han->Money, money);
  EXPECT_EQ(han->FarmLandSystem, "U1"_id);
  EXPECT_EQ(getLeague2Influence(han, chu->ID), Tie::none);
  EXPECT_EQ(king->extra.influence_offical.at(0).o, "君主");
  EXPECT_EQ(aide->extra.influence_offical.at(0).o, "官员");
  EXPECT_EQ(rival->extra.influence.size(), 1u);
  EXPECT_TRUE(rival->extra.influence_offical.empty());
}

TEST_F(Terms, HandicapsGoToThePlayerAndPerfectCapitalsToTheOthers) {
  const City own = place("C1", han), theirs = place("C2", chu), lesser = place("C3", chu);
  for (City one : {own, theirs, lesser}) setValues(one, 10, 10);
  ruler("H1", own);
  ruler("H2", theirs);
  han.edit().Money = 7;
  han.edit().Food = 80e9;

  applyDifficulty(story, {.nNoDead = true,
                          .nAddMoney = Bonus::fifth,
                          .nAddFood = Bonus::half,
                          .nEnemyCapitalMaxProperty = true,
                          .nNeedResource = false});

  EXPECT_EQ(han->Money, 9);
  EXPECT_EQ(han->Food, 99999999999);
  EXPECT_EQ(theirs.DealValue(), 7 * 999 + 10);
  EXPECT_EQ(theirs->ShengYu, 10);
  EXPECT_EQ(own.DealValue() + lesser.DealValue(), 160);
  EXPECT_EQ(story.config->NoDead, 1);
  EXPECT_EQ(story.config->rules.need_resource, 0);
}

TEST_F(Terms, LeaguesReplaceOlderTies) {
  const Influence qi = faction("QI"), hidden = faction("WEI", R"({"isShow": 0})");
  declareEnmity(han, chu->ID);
  setInfluenceLeague(qi, chu->ID, 0, Tie::vassal);

  applyAnew({.nEnemyLeague = Leagues::againstPlayer});
  EXPECT_EQ(getLeague2Influence(qi, chu->ID), Tie::league);
  EXPECT_EQ(readLeague(story, qi->ID, chu->ID).Rounds, 3600);
  EXPECT_EQ(getLeague2Influence(hidden, chu->ID), Tie::none);
  EXPECT_EQ(getLeague2Influence(han, chu->ID), Tie::enemy);

  applyAnew({.nEnemyLeague = Leagues::withPlayer});
  EXPECT_EQ(getLeague2Influence(han, chu->ID), Tie::league);
  EXPECT_EQ(readLeague(story, han->ID, chu->ID).Rounds, 108);
  EXPECT_EQ(getInfluenceFriendly2League(han, chu->ID), 100);
}

TEST_F(Terms, TheEarthLevelScalesTheSoilAndTheCoinLevelTheTreasuries) {
  const City seat = place("C1", chu);
  applyAnew({});
  const double usual = seat->extra.money;
  for (const auto& [level, soil, richer] :
       {std::array{2.0, 0.83, 1.0}, {3, 0.75, 1.13}, {3, 0.8, 1.21}, {5, 3, 5}, {1, 0.755, 0.755}}) {
    story.config->rules.earth_level = level;
    seat.edit().extra.earth = soil;
    applyAnew({});
    EXPECT_DOUBLE_EQ(seat->extra.earth, richer) << soil;
  }
  story.config->rules.coin_level = 5;
  applyAnew({});
  EXPECT_NEAR(seat->extra.money, 2 * usual, 1);
}

TEST(NewGameTerms, AreAppliedOnceAlsoAfterSavingAndLoading) {
  const Difficulty generous{.nAddMoney = Bonus::half, .nFarmLandSystem = landSystem::acreTax};
  const auto story = newGame("Z36"_id, 1, generous);
  const TemporaryFolder folder;
  ASSERT_EQ(saveData(*story, folder.path() / "game.sqlite"), "");
  const auto loaded = loadStory(folder.path() / "game.sqlite").story;
  prepareGame(*loaded, false);
  applyDifficulty(*loaded, generous);
  EXPECT_EQ(checksum(*loaded), checksum(*story));
}

TEST(NewGameTerms, EachLandSystemFeedsTheCitiesAndPaysTheLord) {
  for (Id system : {"U1"_id, "U2"_id, "U3"_id, "U4"_id, "U5"_id}) {
    const auto story = newGame("Z36"_id, 5, {.nFarmLandSystem = system});
    const City won = story->cities["C001"_id];
    setInfluence(won, "Z36"_id);
    EXPECT_GT(getCityPerFoodForPeople(won) * getCityRipe(won) / getFood2Days(won, 360), 0.5) << system.text();
    const double soil = won->extra.earth;
    setInfluence(won, "Z1"_id);
    setInfluence(won, "Z36"_id);
    EXPECT_EQ(won->extra.earth, soil);

    double left = 0, eaten = 0, levied = 0;
    for (City city : getInfluenceCity(story->player(), Look::mainCity)) {
      left += getCityPerFoodForPeople(city) * getCityRipe(city);
      eaten += getFood2Days(city, 360);
      levied += getCityPerFood2(city);
    }
    EXPECT_GT(left / eaten, 0.5) << system.text();
    EXPECT_TRUE(levied > 0 || system == landSystem::pollTax) << system.text();
  }
}

TEST(NewGameTerms, TheSpecialityLevelScalesWhatIsMade) {
  const auto goodsAfterARound = [](int level) {
    const auto story = newGame("Z36"_id, 5);
    story->config->rules.speciality_level = level;
    for (Steps turn = playTurn(*story); turn.next();) continue;
    return sumOf(getInfluenceResource(story->player()), [](const auto& good) { return good.second; });
  };
  EXPECT_LT(goodsAfterARound(1), goodsAfterARound(5));
}

}  // namespace
