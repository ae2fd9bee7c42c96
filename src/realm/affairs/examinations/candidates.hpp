#pragma once
#include "realm/world/officer/identity.hpp"
#include "store/records.hpp"

// Every round the player's candidates study, by the degree that they have. At the year's end the hopeless give up, and
// at once those whose faction has ended or lost their city.
void refreshHeroProperty2InfluenceExamination(Hero hero);
// His candidates who hold that degree and stay in one of his cities.
std::vector<Hero> getExaminees(Influence faction, Origin degree);
