#pragma once
// Changing an officer or a treasure by hand. `applied` is called once after 确定, and never when the edit is dropped.
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

void openHeroExchange(Hero hero, Refresh applied = {});
void openItemExchange(Item item, Refresh applied = {});
