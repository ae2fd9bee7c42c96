#pragma once
#include "realm/world/officer/attributes.hpp"

// Without an end to it, whoever is at school for long would outdo every hero of history.
inline constexpr double allThatIsTaught = 100;

// What schools and scholars teach. The same people are taught season after season, so the more somebody knows already, the
// less of a lesson stays.
double getWhatStays(Hero hero, Attribute attribute, double lesson);
void learn(Hero hero, Attribute attribute, double lesson);
void practise(Hero hero, Id skill);
