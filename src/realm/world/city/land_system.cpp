#include "realm/world/city/land_system.hpp"

#include <cmath>

#include "realm/world/city/households.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/faction/codes.hpp"

namespace {

constexpr struct {
  Id system;
  double privateShare;  // of the public fields
} allotments[] = {{landSystem::acreTax, 1}, {landSystem::pollTax, 1}, {landSystem::equalFields, 0.25}};

}  // namespace

void fitLandToSystem(City place) {
  if (!isCity2Player(place) || !place.isMatchCityLook(Look::inhabitedPlace) || place->extra.private_fields > 0) return;
  for (const auto& [system, privateShare] : allotments)
    if (system == place.influence()->FarmLandSystem)
      place.edit().extra.private_fields = std::floor(privateShare * getOfficalField(place));
}
