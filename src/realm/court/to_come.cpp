// Whoever builds one of these gives it a header of its own, and takes it out of these two files.
#include "realm/court/to_come.hpp"

void refreshKingSupport(Hero) {}
void refreshKingEffect(Hero) {}
void refreshKingEffect2(Hero) {}
void refreshPalace2KingEffect(Hero) {}
void refreshPalace2KingEffect2(Hero) {}
void refreshHarem2King(Hero) {}
