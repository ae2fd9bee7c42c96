#pragma once
// The commands that send people out to build or to explore.
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

struct ExpressWayRow;

void openArmy2Build(City city, Refresh refresh = {});
void openNewPort(City city, Refresh refresh = {});
// Tells what it takes instead of opening, while that cannot be paid.
void openNewPass(City city, Refresh refresh = {});
void openInfluenceExplore(City city, Refresh refresh = {});

void openFrontierFortressMap(Influence faction, Refresh refresh = {});
void openExpressWay(Influence faction, const ExpressWayRow& way);
