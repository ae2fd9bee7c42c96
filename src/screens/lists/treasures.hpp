#pragma once
// The treasures of a realm, and one of them close up.
#include "toolkit/tables/column.hpp"
#include "toolkit/tables/realm.hpp"

void openInfluenceItem(Realm realm);
void openShowItem(Item item);
