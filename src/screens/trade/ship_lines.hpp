#pragma once
// Ship lines: their tables and their commands.
#include "screens/orders/refresh.hpp"
#include "screens/tables/table_window.hpp"
#include "store/records.hpp"

// Those of all the faction's harbours, or of the realm's; those of one harbour, with fewer columns.
TableTab shipLineTable(Influence faction);
TableTab shipLineTable(City port);
// "航行中 · 余12天", or why it does not sail.
TableCell voyageCell(City port, const TradeLine& line);

void openNewShipLine(City port, Refresh refresh);
void openCaptainChange(City port, Id route, Refresh refresh);
void openShipLineFunding(City port, Id route, Refresh refresh);
void askToDismissShipLine(City port, Id route, Refresh refresh);
void openOceanVoyage(City port, Refresh refresh);
