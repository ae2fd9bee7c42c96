#pragma once
#include "store/records.hpp"

// A child of these parents, born within the last year; the mother may be nobody. It is not stored: hand the row to
// addHero, and draw its duel figure then.
HeroRow makeChild(Hero father, Hero mother);
// Makes it, stores it, and notes it in its father's life.
Hero bearChild(Hero father, Hero mother);
