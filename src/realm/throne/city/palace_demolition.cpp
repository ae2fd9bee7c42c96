#include "realm/throne/city/palace_demolition.hpp"

#include "realm/affairs/governing/plots.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/city/palace.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/faction/faction.hpp"

std::string PalaceDemolition::why() const {
  const std::vector<City> palaces = getInfluenceCity(city.influence(), Look::palace);
  const bool hasCourt = !getCityHero(city, {HeroIdentity::courtier}, {HeroLife::adult, HeroLife::child}).empty();
  return firstOf({whyNotAmong(city, palaces), refuseIf(isPalaceInUse(city) || hasCourt, "宫中尚有人居住，不可拆除。"),
                  refuseIf(palaces.size() == 1, "这是我方唯一的皇宫，不可拆除。")});
}

std::string PalaceDemolition::apply() const {
  clearCity2Attached(city);
  return "皇宫已被拆除。";
}
