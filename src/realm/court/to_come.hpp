#pragma once
#include "store/records.hpp"

// The emperor's court: processes that are called in their place and do nothing yet.

void refreshKingSupport(Hero king);
void refreshKingEffect(Hero king);
void refreshKingEffect2(Hero king);
void refreshPalace2KingEffect(Hero king);
void refreshPalace2KingEffect2(Hero king);
void refreshHarem2King(Hero king);
