#pragma once
// The commands of a city that refuse or ask before their window opens, and those that are no more than a question.
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

void askAboutEngineering(City city, PlayedGame game);
void askToSellOut(City city, PlayedGame game);
void askToDismissGovernor(City city, PlayedGame game);
void askToGrantFief(City city, PlayedGame game);
void askToHoldMeeting(City city, PlayedGame game);
void askForAudience(City city, PlayedGame game);
void askToRetire(City city, PlayedGame game);
