#pragma once
#include "store/records.hpp"

// What the calendar does to a living officer.

// Every round: wounds heal, high spirits fade, and the year of his death announces itself.
void refreshHeroStatus(Hero hero);
// Every round: one whose faction is gone becomes a commoner; prisoners and deposed emperors stay what they are.
void checkNormal(Hero hero);
// Monthly: free commoners wander from city to city.
void updateSimplePeoplePosition(Hero hero);
// Monthly: he comes one step nearer to the governor of his city.
void setFriendly2CityLeader(Hero hero);
// Yearly, by one chance in five: the attributes grow or decline by gift and age.
void updateByGenius(Hero hero);
// Seasonal: those who live in, or come from, the capital of learning gain by it.
void refreshProperty2CityTitle(Hero hero);
// At each season's end he forgives, by an even chance, one faction that he hates; the favour between him and his ruler
// fades.
void refreshEnermyInfluence(Hero hero);
void refreshHeroGoodOpinion(Hero hero);
// Monthly: a child goes where his father's ruler is, or else to his father.
void refreshChildrenPosition(Hero hero);
