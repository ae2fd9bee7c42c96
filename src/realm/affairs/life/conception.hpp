#pragma once
// Who gets a child.
#include "store/records.hpp"

// Yearly, for every man but the player's ruler.
void addHeroChild(Hero father);
// A healthy man of the right age.
bool mayBecomeFather(Hero man);
// Every round: one consort of the player's ruler who stands high in his favour may conceive.
void doLeaderMakeChild(StoryInfo& story);
bool isPregnant(Hero wife);
// She is of the age for it, and not with child; below this favour it does not happen all the same.
bool mayConceive(Hero wife);
constexpr double leastFavourToConceive = 100;
// The favour that she needs, at the best and at the worst of luck.
std::pair<double, double> getFavourToConceive(Hero ruler, Hero wife);
