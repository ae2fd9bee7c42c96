#include "realm/world/city/palace.hpp"

#include "realm/world/city/attached.hpp"
#include "realm/world/faction/faction.hpp"

City getPalace(City city) {
  const std::vector<City> palaces = getAttachedCity(city, Look::palace);
  return palaces.empty() ? City() : palaces.front();
}

bool isPalaceInUse(City palace) {
  const Hero king = getKing(palace.influence());
  return king && king->Position == palace->BuildingID;
}

void setMoney2King(City palace, double amount) { palace.edit().extra.king_palace.money += amount; }

void setFood2King(City palace, double amount) { palace.edit().extra.king_palace.food += amount; }

void setSpeciality2King(City palace, Id good, double amount) {
  palace.edit().extra.king_palace.store.add(good, amount);
}
