#pragma once
#include "realm/officer/attributes.hpp"

// What schools and scholars teach: many are taught, season after season, so that every lesson has its bounds.

// The more he knows already, the less a lesson adds; beyond 100 only life teaches.
void learn(Hero hero, Attribute attribute, double lesson);
// One lesson in ten leaves him a level of the skill.
void practise(Hero hero, Id skill);
