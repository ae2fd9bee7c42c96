#pragma once
#include "store/records.hpp"

// Officials whose city needs no more work talk to the prisoners and the free people in the player's land, once each,
// as far as the ruler allows it. Those whom they win join the faction in this city.
void winOverStrangers(City city, const std::vector<Hero>& officials);
// One who has said no to this official still comes nearer to the ruler's way of thinking, or is put off.
void swayTowardsRuler(Hero official, Hero stranger);
