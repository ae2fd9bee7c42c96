#pragma once
// Once a round a building in a city may have something to report: by its style, and by what its city is going through.
#include "realm/throne/orders/order.hpp"
#include "store/information.hpp"

struct BuildingEventRow;

// Null when there is none, when it was heard this round, or when the faction could not pay for it.
const BuildingEventRow* getBuildingEvent(City building);
// What its speaker says, and what it would take.
std::string getBuildingEventWords(const BuildingEventRow& event);
Price getBuildingEventPrice(const BuildingEventRow& event);

// Hearing it spends the round's event, whatever the answer.
void spendBuildingEvent(City building);
bool isBuildingEventSpent(City building);
// Takes the price, as far as it is there, and gives what the event brings; returns the popup that tells of it.
news::Event activeEvent(City building, const BuildingEventRow& event);
