#pragma once
// What the ruler does himself, in the city where he stays. Each says itself why it cannot be given.
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

void openLeaderMarry(City city, Refresh refresh = {});
void openHeroMarry(City city, Refresh refresh = {});
void openLeaderVisitFriend(City city, Refresh refresh = {});
void openLeaderCallWife(City city, Refresh refresh = {});
void openLeaderChildEducation(City city, Refresh refresh = {});
void openLeaderChild2Teacher(City city, Refresh refresh = {});
void openInfluenceUndercover(City city, Refresh refresh = {});
void openInfluenceAmnesty(City city, Refresh refresh = {});
void openMedication(Influence faction, Refresh refresh = {});
void openLeaderRetire(City city, Refresh refresh = {});
