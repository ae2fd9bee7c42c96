#pragma once
#include <string>
#include <string_view>

#include "realm/battle/combatant.hpp"
#include "store/news.hpp"

// What the player hears of the fighting.

// Whom a line is about; the other party and what was gained; a tactic; what was lost.
std::string inYellow(std::string_view words);
std::string inGreen(std::string_view words);
std::string inOrange(std::string_view words);
std::string inRed(std::string_view words);

// A coloured line among the turn's notices: the player's when one of the two is his. The second also shows it at once.
void addBattleNews(const Combatant& one, const Combatant& other, std::string content, MapPoint point, int topic = 0,
                   double fallen = 0);
void announceBattleNews(const Combatant& one, const Combatant& other, std::string content, MapPoint point,
                        int topic = 0, double fallen = 0);
// A plain line on what an officer has learned.
void addOfficerNews(Hero hero, std::string content, MapPoint point);

// Adds to a figure in the turn's report on an army or a place, when that is the player's.
void addBattleResult(const Combatant& side, double BattleResult::*figure, double value);
