#pragma once
#include <array>

#include "store/records.hpp"

// What raises each of a graduate's four attributes besides his city: the faction's officials and its schools.
using GraduateBonus = std::array<double, 4>;
// Stores so many new candidates of the city; the first of them become children of these fathers.
void makeHero2Examination(City city, int count, std::vector<Hero> fathers, const GraduateBonus& bonus);

// The first examination of the year, which finds new candidates in all the faction's main cities. Gives how many;
// nothing when it has no people to draw on.
std::optional<int> holdCountyExamination(Influence faction);
