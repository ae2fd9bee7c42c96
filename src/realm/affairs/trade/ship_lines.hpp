#pragma once
#include "store/records.hpp"

// The ship lines of a port, port->extra.trade_ship.

// Whether it is a place that can keep lines. Those of a sea market never sail.
bool isHarbour(City place);
// A route's way from its harbour and back, and the cities at which it calls.
std::vector<MapPoint> getRoutePoints(const StoryInfo& story, Id route);
std::vector<City> getPortsOfCall(const StoryInfo& story, Id route);

// The lines of all the faction's harbours that have a captain.
std::vector<TradeLine> getInfluenceTrade2Ship(Influence faction);
// The voyage that a line is on; none while it lies in the harbour.
Action findVoyage(City port, Id route);
// The line that sails a route; null when there is none.
const TradeLine* getLine2Ship(City port, Id route);
// Stores a changed line in place of the one of its route; a line that the port lacks is not added.
void setTradeShip(City port, const TradeLine& line);
// Its ships are called after their captain; "" without one.
std::string getFleetName(const StoryInfo& story, const TradeLine& line);
// Ends a line and its voyage: the port's owner gets its funds, the port its crew and ships.
void dismissTradeShip(City port, Id route);
void dismissAllTradeShip(City port);
