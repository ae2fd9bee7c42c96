#pragma once
// A faction's armies and caravans; without a faction, the realm's.
#include "screens/tables/table_of.hpp"
#include "store/records.hpp"

void openArmyList(Influence faction);
// Those that are stationed in one place.
void openCityArmies(City city);
void openBusinessTeamList(Influence faction);
// Where its men are: in garrisons, in armies, on the way.
void openInfluenceArmyCountDetails(Influence faction);

// Its main troops with their picture; its morale with a gauge.
TableCell troopsCell(Army army);
TableCell moraleCell(Army army);

// A table of armies that begins with their names and leads to the map.
TableOf<Army> armyTable(std::string label, std::function<std::vector<Army>()> rows, std::vector<Column<Army>> columns);
