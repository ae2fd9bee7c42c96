#pragma once
#include "store/records.hpp"

// Gives each empty teaching post to the best of the academy's officials who hold none.
void fillLearningPosts(City academy);
// Every season: an academy that has a governor and all that its course needs turns out new officials.
void updateLearningHero(City academy);
