#pragma once
#include <array>

#include "realm/world/army/codes.hpp"
#include "store/records.hpp"

// What officers have learnt by leading each kind of troops.

using Practice = Count HeroRow::*;
// By the Type of the troops' style.
inline constexpr std::array<std::pair<Id, Practice>, 6> practiceByKind{{{troopKind::foot, &HeroRow::BuBing},
                                                                        {troopKind::horse, &HeroRow::QiBing},
                                                                        {troopKind::archers, &HeroRow::GongNu},
                                                                        {troopKind::horseArchers, &HeroRow::QiShe},
                                                                        {troopKind::marines, &HeroRow::ShuiBing},
                                                                        {troopKind::engines, &HeroRow::GongCheng}}};

enum class Exertion { landAttack, navyAttack, siege, siegeFromWater, landDefense };
// What the officers' practice with a kind of troops adds: a value is multiplied by 1 + this. On land it depends on
// the style of the unit.
double getExp2ArmyStyle(Army army, Exertion exertion, Id style = {});
