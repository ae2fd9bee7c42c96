#pragma once
#include "store/records.hpp"

// What one piece of a good does to the officer who takes it, or to the city that puts it to work. No stock changes.
void applySpeciality(Hero hero, Id good);
void applySpeciality(City city, Id good);
