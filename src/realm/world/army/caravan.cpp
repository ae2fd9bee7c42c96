#include "realm/world/army/caravan.hpp"

#include "realm/world/army/codes.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/goods/prices.hpp"
#include "realm/world/goods/speciality.hpp"
#include "store/story.hpp"

namespace {

double readValue(Army army, Mark ArmyExtra::*value) {
  return army->ArmyType == armyType::caravan ? static_cast<double>(army->extra.*value) : 0;
}

void writeValue(Army army, Mark ArmyExtra::*value, double now) {
  if (army->ArmyType == armyType::caravan) army.edit().extra.*value = now;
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
void addBusinessFund(Army army, double amount) {
  writeValue(army, &ArmyExtra::business_gain, getBusinessFund(army) + amount);
}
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
