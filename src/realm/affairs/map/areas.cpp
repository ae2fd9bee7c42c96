#include "realm/affairs/map/areas.hpp"

#include "realm/affairs/governing/owner.hpp"
#include "store/story.hpp"

void refreshArea(StoryInfo& story) {
  for (const Area2Row& area : story.reference.area2) {
    const City capital = story.cities[area.Capital];
    if (!capital) continue;
    for (City place : story.areaCities.of(area.ID))
      if (place.isMatchCityLook(Look::landmark)) setInfluence(place, capital->InfluenceID);
  }
}
