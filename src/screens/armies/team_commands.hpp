#pragma once
// The commands that send people out to build or to explore.
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

struct ExpressWayRow;

void openArmy2Build(City city, PlayedGame game);
void openNewPort(City city, PlayedGame game);
// Tells what it takes instead of opening, while that cannot be paid.
void openNewPass(City city, PlayedGame game);
void openInfluenceExplore(City city, PlayedGame game);

void openFrontierFortressMap(PlayedGame game);
void openExpressWay(const ExpressWayRow& way, PlayedGame game);
