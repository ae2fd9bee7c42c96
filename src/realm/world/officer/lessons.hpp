#pragma once
#include "realm/world/officer/attributes.hpp"

// What schools and scholars teach. The same people are taught season after season, so the more somebody knows already, the
// less of a lesson stays.
void learn(Hero hero, Attribute attribute, double lesson);
void practise(Hero hero, Id skill);
