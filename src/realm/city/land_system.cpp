#include "realm/city/land_system.hpp"

#include <cmath>

#include "realm/city/households.hpp"
#include "realm/city/place.hpp"
#include "realm/faction/codes.hpp"

namespace {

constexpr struct {
  Id system;
  double privateShare;  // of the public fields
  double soil;          // a levy by the acre would take half of what ordinary soil bears
} allotments[] = {{landSystem::acreTax, 1, 2}, {landSystem::pollTax, 1, 1.15}, {landSystem::equalFields, 0.25, 1}};

}  // namespace

void fitLandToSystem(City place) {
  if (!isCity2Player(place) || !place.isMatchCityLook(Look::inhabitedPlace) || place->extra.private_fields > 0) return;
  for (const auto& allotment : allotments) {
    if (allotment.system != place.influence()->FarmLandSystem) continue;
    place.edit().extra.private_fields = std::floor(allotment.privateShare * getOfficalField(place));
    enrichSoil(place, allotment.soil);
  }
}

void enrichSoil(City place, double factor) {
  if (factor != 1) place.edit().extra.earth = std::ceil(place->extra.earth * factor * 100) * 0.01;
}
