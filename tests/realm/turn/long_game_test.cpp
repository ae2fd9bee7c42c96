// Whole games on the shipped scenario.
#include <gmock/gmock.h>

#include "base/folders.hpp"
#include "base/lists.hpp"
#include "realm/city/granary.hpp"
#include "realm/common/game_rules.hpp"
#include "realm/common/ledgers.hpp"
#include "realm/faction/faction.hpp"
#include "realm/goods/stocks.hpp"
#include "realm/officer/identity.hpp"
#include "realm/officer/kin.hpp"
#include "realm/officer/whereabouts.hpp"
#include "realm/trade/trading_house.hpp"
#include "realm/turn/turn.hpp"
#include "realm/turn/unattended.hpp"
#include "store/file.hpp"
#include "store/news.hpp"
#include "store/officers.hpp"
#include "support/scenario.hpp"
#include "support/temporary_root.hpp"

namespace {

void play(StoryInfo& story, int rounds) {
  while (rounds-- > 0) playUnattended(story);
}

// How often the realm says where he is: in a city, at the head of an army in the field, captive on a march, on a journey.
std::size_t countWhereabouts(Hero hero) {
  const StoryInfo& story = hero.story();
  const auto fielded = filtered(story.heroArmies.view(hero->ID), [](Army army) { return army->isOut > 0; });
  const bool travels = !hero->Position && story.heroActions.count(hero->ID) > 0;
  return (hero->Position ? 1 : 0) + fielded.size() + story.captiveArmies.count(hero->ID) + travels;
}

TEST(LongGame, SavingAndLoadingChangesNothing) {
  const TemporaryRoot root;
  const auto straight = newGame("Z36"_id, 7);
  auto interrupted = newGame("Z36"_id, 7);
  for (int rounds : {1, 4, 8, 13, 14}) {
    play(*straight, rounds);
    play(*interrupted, rounds);
    ASSERT_EQ(describe(compare(*straight, *interrupted)), "");
    ASSERT_EQ(saveData(*interrupted, getSavePath("midway.sqlite")), "");
    interrupted = loadStory(getSavePath("midway.sqlite")).story;
    ASSERT_TRUE(interrupted);
    prepareGame(*interrupted, false);
  }
  EXPECT_EQ(checksum(*straight), checksum(*interrupted));
}

// No editor allows these, but a file may hold them: a rule that follows such links must come to an end.
TEST(LongGame, RingsOfFathersAndOfAttachedPlacesAreSurvived) {
  const auto story = loadScenario();
  const std::vector<Hero> officers = getAllHero(*story);
  const std::vector<City> places = story->influenceCities.of("Z36"_id);
  const auto nextInRingOfThree = [](const auto& records, std::size_t i) {
    return records[std::min(i / 3 * 3 + (i + 1) % 3, records.size() - 1)]->ID;
  };
  for (std::size_t i = 0; i < officers.size(); ++i) {
    officers[i].father(nextInRingOfThree(officers, i));
    officers[i].mother(officers[i]->ID);
  }
  for (std::size_t i = 0; i < places.size(); ++i) {
    places[i].BuildingID(nextInRingOfThree(places, i));
    places[i].edit().extra.upper_city = places[i].edit().extra.pass_main = places[i]->BuildingID;
  }
  story->config->InfluenceID = "Z36"_id;
  prepareGame(*story, true);
  play(*story, 2 * roundsPerSeason);
  EXPECT_EQ(getFamilyTree(officers.front()).size(), 3u);
}

// All the money of a faction: its own, its places', and that of the trading houses that buy from them.
double countMoney(Influence faction) {
  double money = faction->Money;
  for (City city : getInfluenceCity(faction)) {
    money += city->extra.money + city->extra.influence_money + getCityTradingTotalMoney(city);
  }
  return money;
}

// A city makes money out of nothing by a full granary, by a neighbour's relief and by goods that it has no room for.
void stopWindfalls(City city) {
  city.edit().extra.food = getFood2Days(city, 60);
  city.edit().NearCity = {};
  for (const auto& [good, count] : Stock(getCitySpeciality(city)))
    if (count > 20000) setCitySpeciality2Name(city, good, 20000 - count);
}

// Besides those, only the frontier's taxes add to it.
double getFrontierMoney(const Ledger& ledger) {
  return sumOf(ledger.items,
               [](const LedgerLine& item) { return item.name == "驰道税" || item.name == "边市税" ? item.amount : 0; });
}

TEST(LongGame, ThePlayersMoneyOnlyChangesHands) {
  const auto story = newGame("Z36"_id, 5);
  const Influence player = story->player();
  player.edit().FarmLandSystem = "U3"_id;
  for (City city : getInfluenceCity(player, Look::mainCity)) city.edit().extra.private_fields = 100000;
  setGreatWall(*story, "CC"_id);
  setExpressWay(*story, story->reference.city_station2.begin()->ID);

  std::map<std::string, double> moved;
  for (int round = 1; round <= roundsPerYear; ++round) {
    for (City city : getInfluenceCity(player)) stopWindfalls(city);
    const double before = countMoney(player);
    playUnattended(*story);
    constexpr double rounding = 100;
    ASSERT_NEAR(countMoney(player) - before, getFrontierMoney(story->news.ledgers.money), rounding)
        << "round " << round;
    for (const LedgerLine& line : story->news.ledgers.money.sums) moved[line.name] += std::abs(line.amount);
  }
  using namespace moneyAccount;
  for (const MoneyAccount& account :
       {tax, officalIncome, resourceIncome, food2Tax, storeUse, armyUse, influenceBuilding})
    EXPECT_GT(moved[account.name], 1000) << account.name;
}

TEST(LongGame, AHundredYearsLeaveTheRealmInOrder) {
  const auto story = newGame("Z1"_id, 3);
  const std::string unbuilt = describe(findLostReferences(*story));  // neighbours that great works will found
  for (int year = 1; year <= 100; ++year) {
    play(*story, roundsPerYear);
    SCOPED_TRACE(year);
    for (Hero hero : filtered(getAllHero(*story), isAdult)) {
      ASSERT_EQ(countWhereabouts(hero), 1u) << hero->ID.text();
      ASSERT_LE(story->heroArmies.count(hero->ID), 1u) << hero->ID.text();
    }
    ASSERT_LT(story->actions.size(), 1000u) << "timed processes pile up";
  }
  EXPECT_EQ(describe(findLostReferences(*story)), unbuilt);
}

}  // namespace
