#pragma once
#include "art/land/geography.hpp"
#include "builder/land/cells.hpp"
#include "builder/tables/tables.hpp"

namespace builder {

// The table `city`, still without governors: from the short lines in scenario/places and the dials in
// scenario/places.json. The level gives people, land and values; the region bends them, every mark adds a step, and the
// holder's mood and the scars of war come last.
Rows makePlaces(const Content&, const Tables&, const art::Geography&, const Matrix&);

}  // namespace builder
