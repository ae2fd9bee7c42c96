#pragma once
#include "store/records.hpp"

// Reserves become soldiers of the garrison, once a round: by a governor's own doing or by the ruler's command.

// The most men that he can raise there, and what each costs under him.
double getMostRecruits(City city, Hero officer);
double getPricePerRecruit(Hero officer);

// The men, who are paid for, join the garrison, perhaps with more that an office brings; he gains by it. Gives all who
// joined. `luck` is that of drawWorkLuck().
double enlistRecruits(City city, Hero officer, double men, double luck);
