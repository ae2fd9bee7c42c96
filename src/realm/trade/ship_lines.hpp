#pragma once
#include "store/records.hpp"

// The ship lines of a port, port->extra.trade_ship.

// The line that sails a route; null when there is none.
const TradeLine* getLine2Ship(City port, Id route);
// Stores a changed line in place of the one of its route; a line that the port lacks is not added.
void setTradeShip(City port, const TradeLine& line);
// Its ships are called after their captain; "" without one.
std::string getFleetName(const StoryInfo& story, const TradeLine& line);
// Ends a line and its voyage: the port's owner gets its funds, the port its crew and ships.
void dismissTradeShip(City port, Id route);
void dismissAllTradeShip(City port);
