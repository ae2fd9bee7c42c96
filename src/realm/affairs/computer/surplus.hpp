#pragma once
#include "store/records.hpp"

// What a lord of the computer does with things that lie about.

// Monthly: about half of his cities' goods are sold off, for food and money as far as he lacks them.
void refreshCitySpeciality2Consumption(Influence faction);
// Every season: the treasures that none of his officers carries go to those who can use them best.
void refreshSetItem2Hero(Influence faction);
