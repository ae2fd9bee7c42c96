#pragma once
// The commands that find, place and reward officers. Each says itself why it cannot be given.
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

void openCityAppointment(City city, Refresh refresh = {});
void openMoveHero(City place, Refresh refresh = {});
void openCallHero(City place, Refresh refresh = {});
void openHeroSelection(City city, Refresh refresh = {});
void openHeroParty(City city, Refresh refresh = {});
void openHeroReward(City city, Refresh refresh = {});
// `target` and `envoy` stand chosen at first; either may be nobody.
void openEmployHero(City city, Hero target, Hero envoy, Refresh refresh = {});
void openHeroConferment(City city, Refresh refresh = {});
void openRemoveHeroConferment(City city, Refresh refresh = {});
void openHeroFire(City city, Refresh refresh = {});

// The same from a row of a list.
void openConfermentOf(Influence faction, Id office);
void openRemovalOf(Influence faction, Id office);
void openRewardOf(Hero officer);
void openRewardWith(Influence faction, Item treasure);
void openRecallOf(Influence faction, Item treasure);
