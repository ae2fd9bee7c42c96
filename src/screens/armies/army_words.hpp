#pragma once
// How the windows of armies put things.
#include <span>
#include <string>

#include "realm/world/army/codes.hpp"
#include "toolkit/tables/column.hpp"
#include "toolkit/tables/key_figures.hpp"

struct ArmyEffect;
struct MarchOutlook;

// What it is about, its mode and its condition included: "营寨", "混乱", "进攻武关".
std::string getArmyDoing(Army army);
std::string getOwnerName(Army army);
// The odds of an attack, as the player's colours and signs put them.
TableCell oddsCell(const MarchOutlook& attack);
// Both sides of an attack, and who near by may join them.
std::vector<KeyFigure> getFightFigures(const MarchOutlook& attack);
// Of those who arrive before the others and fight alone.
std::string describeVanguard(const MarchOutlook& attack);
// Of a city that so many men leave for that goal, and what may then become of it; "" when it is safe. They may be about
// to beat one of its besiegers.
std::string describeExposure(City city, double leaving, Id goal, Id beaten = {});

// What an army may do at the end of its way.
struct ArmyPlan {
  ReachAction action;
  std::string name, sign, about;
};
std::span<const ArmyPlan> getArmyPlans();
const ArmyPlan& getArmyPlan(ReachAction action);
const ArmyPlan& getArmyPlan(Army army);

// "野战 +8% · 每旬士气 +1"
std::string getEffectText(const ArmyEffect& effect);
// Its strength in the field, against walls and in defence, and its pace.
std::vector<KeyFigure> getBattleFigures(Army army);
