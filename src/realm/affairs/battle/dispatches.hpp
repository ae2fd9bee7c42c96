#pragma once
#include <string>

#include "realm/affairs/battle/combatant.hpp"
#include "realm/world/common/reports.hpp"

// What the player hears of the fighting.

// A coloured line among the turn's notices: the player's when one of the two is his. The second also shows it at once.
void addBattleNews(const Combatant& one, const Combatant& other, std::string content, MapPoint point, int topic = 0,
                   std::optional<double> fallen = {});
void announceBattleNews(const Combatant& one, const Combatant& other, std::string content, MapPoint point,
                        int topic = 0, std::optional<double> fallen = {});
// A plain line on what an officer has learned.
void addOfficerNews(Hero hero, std::string content, MapPoint point);

// Adds to a figure in the turn's report on an army or a place, when that is the player's.
void addBattleResult(const Combatant& side, double BattleResult::*figure, double value);
// That it has taken the place.
void addConquest(Army army, City taken);
