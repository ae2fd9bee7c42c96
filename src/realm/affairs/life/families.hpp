#pragma once
// What the calendar does to families in the wide sense (officer/clan.hpp). Each tests the date itself.
#include "store/records.hpp"

// The family of a dead head is shared out among his grown children.
void refreshHeroFamily(StoryInfo& story);
// Prisoners who hate the player's faction may join his ruler's family.
void refreshPrisoner2PlayerHonor(StoryInfo& story);
// One member in the whole realm who serves elsewhere follows the call of his family's head.
void doHeroFamily(StoryInfo& story);
