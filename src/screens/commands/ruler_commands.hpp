#pragma once
// What the ruler does himself, in the city where he stays. Each says itself why it cannot be given.
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

void openLeaderMarry(City city, PlayedGame game);
void openHeroMarry(City city, PlayedGame game);
void openLeaderVisitFriend(City city, PlayedGame game);
void openLeaderCallWife(City city, PlayedGame game);
void openLeaderChildEducation(City city, PlayedGame game);
void openLeaderChild2Teacher(City city, PlayedGame game);
void openInfluenceUndercover(City city, PlayedGame game);
void openInfluenceAmnesty(City city, PlayedGame game);
void openMedication(PlayedGame game);
void openLeaderRetire(City city, PlayedGame game);
