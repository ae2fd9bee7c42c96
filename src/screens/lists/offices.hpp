#pragma once
#include "toolkit/tables/realm.hpp"

// The offices that the player's rank and culture allow, and who holds them. Of the whole realm: whose offices to show.
void openInfluencePosition(Realm realm);
