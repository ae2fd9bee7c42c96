#pragma once
#include "store/records.hpp"

// The last step of a faction's end, when its cities, armies and officials have gone their ways. Its children, hidden
// people and courtiers pass to the heir, or to nobody; the timed processes that name it run out on the next day.
void dissolve(Influence faction, Influence heir = {});
