#pragma once
// Changing a faction or an army by hand, and who is played. `applied` is called only when something was written.
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

void openMoneyExchange(Influence faction, Refresh applied = {});
void openArmyExchange(Army army, Refresh applied = {});
void openInfluenceExchange(StoryInfo& story, Refresh applied = {});
