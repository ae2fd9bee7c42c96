#pragma once
// Ship lines: their tables and their commands.
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"
#include "toolkit/tables/table_window.hpp"

// Those of all the player's harbours, or for a watcher of the realm's; those of one harbour, with fewer columns.
TableTab shipLineTable(PlayedGame game);
TableTab shipLineTable(City port, PlayedGame game);
// "航行中 · 余12天", or why it does not sail.
TableCell voyageCell(City port, const TradeLine& line);

void openNewShipLine(City port, PlayedGame game);
void openCaptainChange(City port, Id route, PlayedGame game);
void openShipLineFunding(City port, Id route, PlayedGame game);
void askToDismissShipLine(City port, Id route, PlayedGame game);
void openOceanVoyage(City port, PlayedGame game);
