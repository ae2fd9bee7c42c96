#include "realm/throne/officer/exploring.hpp"

#include "realm/throne/orders/refusals.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/officer/officials.hpp"

std::vector<Hero> CityExplore::candidates() const {
  const std::vector<Hero> here = getUnusedOfficials(city);
  const City capital = getCapital2Area(city);
  const bool borrows = here.empty() && !city.isMatchCityLook(Look::mainCity) && capital.influence() == city.influence();
  return borrows ? getUnusedOfficials(capital) : here;
}

std::string CityExplore::why() const {
  return firstOf({refuseIf(kind < 0 || kind >= std::ssize(errands), chooseSomething),
                  whyNotAmong(officers, candidates(), whyNobodyIsIdle(city), mostOfficers)});
}

std::string CityExplore::apply() const {
  markUsed(officers);
  activeEventAction(errand(), officers, errandScene::exploring, true, city);
  return "";
}
