#pragma once
#include "store/records.hpp"

// A city's event lasts one round. Locusts, plague and riot may pass to its neighbours before they end.

namespace cityEvent {
constexpr Id calm = "E2"_id, war = "E3"_id, harvest = "E4"_id, flood = "E5"_id, earthquake = "E6"_id;
constexpr Id locusts = "E7"_id, storm = "E8"_id, plague = "E9"_id, riot = "E10"_id;
constexpr Id famousScholar = "E12"_id;  // on a visit
}  // namespace cityEvent

// Marks up to two neighbours, which get the calamity in the after-phase.
void spreadCalamity(City city);
// The city is calm again. One that has had a calamity cannot catch it for a season.
void endCityEvent(City city);
