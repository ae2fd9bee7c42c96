#pragma once
// The goods in the cities of a realm.
#include "toolkit/tables/realm.hpp"

void openInfluenceResource(Realm realm);
// Which of its cities hold or make a good, and what the good is.
void openSpecialityDetails(Realm realm, Id good);
