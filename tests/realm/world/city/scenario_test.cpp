#include "support/scenario.hpp"

#include <gtest/gtest.h>

#include <cmath>

#include "realm/affairs/governing/city_finances.hpp"
#include "realm/affairs/governing/granaries.hpp"
#include "realm/affairs/governing/growth.hpp"
#include "realm/affairs/governing/outposts.hpp"
#include "realm/affairs/governing/production.hpp"
#include "realm/affairs/trade/market.hpp"
#include "realm/affairs/trade/sea_charts.hpp"
#include "realm/affairs/trade/trading_house.hpp"
#include "realm/affairs/works/labour.hpp"
#include "realm/world/city/academy.hpp"
#include "realm/world/city/census.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/granary.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/city/households.hpp"
#include "realm/world/city/indices.hpp"
#include "realm/world/city/production.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/city/tax.hpp"
#include "realm/world/goods/prices.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/goods/stocks.hpp"

namespace {

#define VALUE(function) std::pair<const char*, double (*)(City)>(#function, function)
const std::array cityValues{
    VALUE(getCityFarmer),
    VALUE(getCityWorker),
    VALUE(getCityBusinessMan),
    VALUE(getOfficalField),
    VALUE(getFieldPrice),
    VALUE(getCityPerWithoutTax),
    VALUE(getMonthlyTax),
    VALUE(getCityPerFoodWithoutTax),
    VALUE(getCityPerFood),
    VALUE(getCityPerFoodForPeople),
    VALUE(getFoodNeed2LastDays),
    VALUE(getNextHarvestDays),
    VALUE(getCityPerSoldier),
    VALUE(getCityProduceValue),
    VALUE(getWorkerInome),
    VALUE(getCityFoodDays),
    VALUE(getCityFoodCapacity),
    VALUE(getCityFoodCapacity2),
    VALUE(getCityFoodCapacityDays),
    VALUE(getCitySize),
    VALUE(getCityFighting),
    VALUE(getCityEconomy),
    VALUE(getCityCulture),
    VALUE(getPeople2BuildingAction),
    VALUE(getNowPeople2BuildingEvent),
    VALUE(getCityEffectRange),
    VALUE(getCityAttackRange2),
    VALUE(getTotalArmyCount),
    VALUE(useFoodPerTurn),
    VALUE(getCityHeroAge2Avg),
    VALUE(getCityStoreValue),
    VALUE(getCitySpecialityValue2Business),
    VALUE(getFund4BusinessTeam),
};

void expectSensibleValues(City city) {
  const auto expectAmount = [&](const char* name, double value) {
    if (!std::isfinite(value) || value < 0) ADD_FAILURE() << name << " of " << city->ID.text() << " is " << value;
  };
  for (const auto& [name, valueOf] : cityValues) expectAmount(name, valueOf(city));
  expectAmount("attack", getCityAttack(city, getMathSQRT(getDefendingForce(city))));
  expectAmount("defence", getCityDefense(city, getDefendingForce(city)));
  expectAmount("price", getSpecialitySellPriceByStore(city, Id("稻米")));
  expectAmount("size of growth", std::abs(getCityAddPeople(city)));
}

// The shipped scenario, played by the faction that has the most places.
std::unique_ptr<StoryInfo> loadPlayed() {
  auto story = loadScenario();
  for (Influence faction : story->influences.all())
    if (story->influenceCities.count(faction->ID) > story->influenceCities.count(story->config->InfluenceID))
      story->config->InfluenceID = faction->ID;
  return story;
}

struct Totals {
  double men = 0, money = 0, food = 0, goods = 0;
  bool operator==(const Totals&) const = default;
};

Totals totalsOf(const StoryInfo& story) {
  Totals totals;
  for (Influence faction : story.influences.all()) totals.money += faction->Money;
  for (City city : story.cities.all()) {
    totals.men += city->People + city->ArmyCount + city->NormalSoldier;
    totals.money += city->extra.money + city->extra.influence_money + getCityTradingTotalMoney(city);
    totals.food += city->extra.food + city->extra.influence_food;
    for (const Stock* stock : {&getCitySpeciality(city), &getCityStore(city)})
      for (const auto& [good, count] : *stock) totals.goods += count;
  }
  return totals;
}

}  // namespace

TEST(ScenarioCities, EveryValueOfEveryPlaceIsSensibleWhateverBefallsIt) {
  const auto story = loadPlayed();
  expectSensibleValues(City());
  for (City city : story->cities.all()) {
    expectSensibleValues(city);

    city.InfluenceID(story->config->InfluenceID);
    story->player().edit().FarmLandSystem = Id("U" + std::to_string(city->place % 5 + 1));
    city.edit().Area = 0;
    city.edit().NormalSoldier = MAX_NORMALSOLDIER;
    city.edit().EventID = "E3"_id;
    expectSensibleValues(city);

    city.People(0);
    city.LeaderID({});
    city.edit().extra = {};
    city.edit().Tax = 100;
    setCityStore2Name(city, Id("稻米"), 10);
    expectSensibleValues(city);

    city.InfluenceID({});
    city.AreaID({});
    expectSensibleValues(city);
  }
}

TEST(ScenarioCities, MovingThingsAroundNeitherLosesNorMakesAny) {
  const auto story = loadPlayed();
  openTradingAccounts(*story);
  takeCityCensus(*story);
  for (City city : story->cities.all()) refreshSpeciality(city);
  const Totals before = totalsOf(*story);
  ASSERT_GT(before.goods, 0);
  for (City city : story->cities.all()) {
    refreshCityDefense(city);
    refreshCityDefensePerDay(city);
    refreshSpeciality2Store(city);
    refreshMoney2City(city);
    refreshCityCapacityAction(city);
    if (!city.isMatchCityLook(Look::landmark)) refreshSpeciality2View(city);
  }
  EXPECT_EQ(totalsOf(*story), before);

  const double treasury = story->player()->Money;
  for (City city : story->cities.all()) refreshStore(city);
  EXPECT_GT(story->player()->Money, treasury);
  EXPECT_EQ(totalsOf(*story).money, before.money);
}

TEST(ScenarioCities, TheGoodsThatRulesNameExist) {
  const auto story = loadScenario();
  for (const auto& [group, goods] : DATA_LEARNING())
    for (Id name : goods) EXPECT_TRUE(getSpeciality(*story, name)) << name.text();
  for (const OceanDestination& land : OCEAN_BLOCK_CITY())
    for (Id name : land.speciality) EXPECT_TRUE(getSpeciality(*story, name)) << name.text();
}
