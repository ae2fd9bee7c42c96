#pragma once
// Changing the records of a running game by hand, and who is played. `applied` is called once after 确定, and never when
// the edit is dropped.
#include "screens/editors/refresh.hpp"
#include "store/records.hpp"

void openHeroExchange(Hero hero, Refresh applied = {});
void openItemExchange(Item item, Refresh applied);
void openCityExchange(City city, Refresh applied = {});
void openArmyExchange(Army army, Refresh applied);
void openMoneyExchange(Influence faction, Refresh applied);
void openInfluenceExchange(StoryInfo& story, Refresh applied);
