#pragma once
// The commands of a city that refuse or ask before their window opens, and those that are no more than a question.
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

void askAboutEngineering(City city, Refresh refresh);
void askToSellOut(City city, Refresh refresh);
void askToDismissGovernor(City city, Refresh refresh);
void askToGrantFief(City city, Refresh refresh);
void askToHoldMeeting(City city, Refresh refresh);
void askForAudience(City city, Refresh refresh);
void askToRetire(City city, Refresh refresh);
