#include "realm/affairs/trade/unloading.hpp"

#include "realm/world/army/army.hpp"
#include "realm/world/army/caravan.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/common/yearly_record.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

// What foodstuffs yield in a city; partly luck.
double foodFor(Army army, Id good, double count, City city) {
  StoryInfo& story = army.story();
  const Speciality speciality = getSpeciality(story, good);
  if (!speciality || !city || count <= 0) return 0;
  double price = speciality->Sell;
  if (getCitySpecialityCount2Name(city, good) > 0) {  // nobody pays much for what he makes himself
    const double haggling = story.random.unit();
    price = speciality->Buy * (0.9 + haggling * 0.3);
  }
  const double luck = story.random.unit();
  const double skill = isHaveSkill(army.Leader(), heroSkill::trade) > 0 ? 0.2 : 0;
  return std::ceil(price * count * (0.9 + getMathSQRT(getMonths(army)) * 0.005) * (luck * 0.4 + 0.8 + skill) / 10);
}

// Foodstuffs feed the faction, everything else goes on sale.
void deliverCargo(Army army, City city) {
  double food = 0;
  for (const auto& [good, count] : army->extra.business_store) {
    if (isBusinessFood(good)) food += foodFor(army, good, count, city);
    else setCityStore2Name(city, good, std::trunc(count));
  }
  getNeedByBusiness(city, army->extra.business_store);
  army.edit().extra.business_store = {};
  if (food <= 0) return;
  addPlayerAchievementByIndex(army.influence(), YearlyTotal::food, food);
  settleFood(army.influence(), foodAccount::business, food, {.army = army->ID});
}

void bookProfit(Army army, City city, double profit) {
  if (profit <= 0) return;
  addBusinessFund(army, profit);
  addPlayerAchievementByIndex(army.influence(), YearlyTotal::business, profit);
  if (isArmy2Player(army)) setCityData2Value(city, &CityYear::fu, profit);
}

// In one of the twelve arts, the city that lags behind learns from the other.
void spreadCulture(City origin, City city, double cargoValue) {
  if (!origin || origin == city) return;
  const double draw = roundHalfUp(city.story().random.unit() * cultureValues.size());
  const CityValue art = cultureValues[std::min<std::size_t>(toInt(draw), cultureValues.size() - 1)];
  const double step = std::ceil(getMathSQRT(cargoValue) / 80);
  const double higher = std::max<double>((*origin).*art, (*city).*art);
  for (City pupil : {origin, city}) pupil.edit().*art = std::min(higher, (*pupil).*art + step);
}

}  // namespace

void unloadCaravan(Army army, City city) {
  const double cost = getBusinessPrice2Buy(army);
  const double value = army->isRetreat ? cost : getBusinessPrice2Sell(army, city);
  if (const Hero leader = army.Leader()) leader.edit().Credit += std::ceil(getMathPow(value, 1.0 / 3));
  deliverCargo(army, city);
  bookProfit(army, city, value - cost);
  spreadCulture(army.story().cities[army->FromCity], city, value);
}
