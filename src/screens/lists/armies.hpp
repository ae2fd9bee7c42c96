#pragma once
// The armies and caravans of a realm.
#include "toolkit/global/played_game.hpp"
#include "toolkit/tables/realm.hpp"
#include "toolkit/tables/table_of.hpp"

void openArmyList(Realm realm);
// Those that are stationed in one place.
void openCityArmies(City city);
void openBusinessTeamList(PlayedGame game);
// Where its men are: in garrisons, in armies, on the way.
void openInfluenceArmyCountDetails(Realm realm);

// Its main troops with their picture; its morale with a gauge.
TableCell troopsCell(Army army);
TableCell moraleCell(Army army);

// A table of armies that begins with their names and leads to the map.
TableOf<Army> armyTable(std::string label, std::function<std::vector<Army>()> rows, std::vector<Column<Army>> columns);
