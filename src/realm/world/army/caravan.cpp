#include "realm/world/army/caravan.hpp"

#include "realm/world/army/army.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/common/yearly_record.hpp"
#include "realm/world/goods/prices.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

double readValue(Army army, Mark ArmyExtra::*value) {
  return army->ArmyType == armyType::caravan ? static_cast<double>(army->extra.*value) : 0;
}

void writeValue(Army army, Mark ArmyExtra::*value, double now) {
  if (army->ArmyType == armyType::caravan) army.edit().extra.*value = now;
}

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

void addBusinessFund(Army army, double amount) {
  writeValue(army, &ArmyExtra::business_gain, getBusinessFund(army) + amount);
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

BusinessMode getBusinessMode(Army army) {
  return static_cast<BusinessMode>(toInt(readValue(army, &ArmyExtra::business_mode)));
}
void setBusinessMode(Army army, BusinessMode mode) {
  writeValue(army, &ArmyExtra::business_mode, static_cast<int>(mode));
}

bool getBusinessQuickMode(Army army) { return readValue(army, &ArmyExtra::business_quick_mode) > 0; }
void setBusinessQuickMode(Army army, bool isQuick) { writeValue(army, &ArmyExtra::business_quick_mode, isQuick); }

double getBusinessFund(Army army) { return readValue(army, &ArmyExtra::business_gain); }

void resetBusinessFund(Army army) { writeValue(army, &ArmyExtra::business_gain, 0); }

double getBusinessArmyCount(Army army) { return readValue(army, &ArmyExtra::business_armycount); }
void addBusinessArmyCount(Army army, double men) { writeValue(army, &ArmyExtra::business_armycount, men); }

double getBusinessPrice2Buy(Army army) {
  double price = 0;
  for (const auto& [good, count] : army->extra.business_store)
    if (count > 0) price += getSpeciality(army.story(), good)->Buy * count;
  return price;
}

double getBusinessPrice2Sell(Army army, City city) {
  if (!city) return 0;
  double price = 0;
  for (const auto& [good, count] : army->extra.business_store)
    if (count > 0) price += getSpecialitySellPriceByStore(city, good) * count;
  return price;
}

void unloadCaravan(Army army, City city) {
  const double cost = getBusinessPrice2Buy(army);
  const double value = army->isRetreat ? cost : getBusinessPrice2Sell(army, city);
  if (const Hero leader = army.Leader()) leader.edit().Credit += std::ceil(getMathPow(value, 1.0 / 3));
  deliverCargo(army, city);
  bookProfit(army, city, value - cost);
  spreadCulture(army.story().cities[army->FromCity], city, value);
}

bool hasAnotherTrip(Army army, City city) {
  const auto leadsOn = [&](Id here, Id there) {
    const City other = army.story().cities[there];
    return city->ID == here && other && other != city && other->InfluenceID == army->InfluenceID;
  };
  const ArmyExtra& line = army->extra;
  const bool canGoBack = leadsOn(line.business_target, line.business_start);
  switch (getBusinessMode(army)) {
    case BusinessMode::single: return false;
    case BusinessMode::cycle: return canGoBack || leadsOn(line.business_start, line.business_target);
    case BusinessMode::returnTrip: return canGoBack;
  }
  return true;
}
