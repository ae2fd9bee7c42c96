#pragma once
#include "realm/world/officer/identity.hpp"
#include "store/records.hpp"

// Every round the player's candidates study, by the degree that they have. Who loses his city goes on at the seat; who
// has no degree at the year's end, and little hope of one, gives up, as do all when their faction has ended.
void refreshHeroProperty2InfluenceExamination(Hero hero);
// His candidates who hold that degree and stay in one of his cities.
std::vector<Hero> getExaminees(Influence faction, Origin degree);
