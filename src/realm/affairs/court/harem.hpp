#pragma once
#include "store/records.hpp"

// The deposed emperor whom the player holds takes consorts in the second month and ranks them in the seventh. In the
// tenth he sets a childless empress aside, and in the eleventh names a new one.
void refreshHarem2King(Hero king);
