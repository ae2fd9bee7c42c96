#include "realm/world/army/combat.hpp"

#include "realm/world/army/army.hpp"
#include "realm/world/army/equipment.hpp"
#include "realm/world/army/experience.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

constexpr double landAttackPerRound = 0.001;  // of service; every other value gains ten times as much
constexpr double gainPerRound = 0.01;
constexpr double rationsDefense = 1.5;
constexpr double hatredFactor = 1.2;

// What its past is worth in an attack: experience, service, morale, kills, and victories of that kind.
double battleSum(Army army, double perRound, double victories) {
  return getMathPow(army->Experience, 0.05) + getMonths(army) * perRound + army->Morale * 0.01 +
         getMathPow(army->extra.kills / 10, 0.05) + victories * 0.005;
}

double commandFactor(Army army) {
  double factor = 0.5;
  if (const Hero leader = army.Leader()) factor += leader.Control() * 0.01 + leader.Power() * 0.003;
  if (const Hero lieutenant = army.Lieutenant()) factor += lieutenant.Power() * 0.005;
  if (const Hero counsellor = army.Counsellor()) factor += counsellor.Intelligence() * 0.005;
  return factor;
}

// A value of its formation, raised by how well the leader knows it.
double formationValue(Army army, double FormationRow::*column) {
  const Hero leader = army.Leader();
  const double level = leader ? isHaveFormation(leader, army->extra.formation) : 0;
  return getFormation(army).*column * (1 + level * 0.1);
}

// What both siege values begin with.
double siegeBase(Army army) {
  double troops = 0;
  eachUnit(army, [&](const ArmyStyleRow& style, double men) {
    if (style.Blood != 0 && style.Hurt != 0) troops += style.CityAttack * men;
  });
  return troops * battleSum(army, gainPerRound, army->extra.annihilation_city) * commandFactor(army);
}

// What both defences begin with. Numbers count by their root, and practice with the troops helps on land only.
double defenseBase(Army army, bool isOnLand) {
  double troops = 0;
  eachUnit(army, [&](const ArmyStyleRow& style, double men) {
    const double practice = 1 + (isOnLand ? getExp2ArmyStyle(army, Exertion::landDefense, style.ID) : 0);
    troops = std::trunc(troops + style.Defense * style.Blood * style.Hurt * practice * std::sqrt(men) * 0.025);
  });
  const Hero leader = army.Leader();
  return troops * (1 + army->Experience * 0.0001 + getMonths(army) * gainPerRound + army->Morale * 0.01) *
         (1 + (leader ? leader.Control() : 0) * 0.01);
}

// The level of the game strengthens the player's blows alone.
double levelFactor(Army army) {
  return isArmy2Player(army) ? byLevel(army.story().config->rules.ai_level, {1, 1.2, 1.5, 1.8, 2.4}, 1) : 1;
}

double casualties(Army army, double blow, Id enemyFaction, double enemyMen) {
  return std::max(0.0, std::min(enemyMen, std::ceil(blow * getHatredFactor(army.Leader(), enemyFaction))));
}

}  // namespace

double getLandAttack(Army army) {
  double troops = 0;
  eachUnit(army, [&](const ArmyStyleRow& style, double men) {
    const double practice = 1 + getExp2ArmyStyle(army, Exertion::landAttack, style.ID);
    troops = std::trunc(troops + style.Attack * practice * men);
  });
  return std::ceil(troops * battleSum(army, landAttackPerRound, army->extra.annihilation) * commandFactor(army) *
                   (0.5 + formationValue(army, &FormationRow::Attack) * 0.1) * getLeaderSolo(army).Attack *
                   getEquipmentFactor(army, &ArmyEffect::attack));
}

double getNavyAttack(Army army) {
  return std::ceil(sumOverUnits(army, &ArmyStyleRow::NavyAttack, army->ArmyCount) *
                   battleSum(army, gainPerRound, army->extra.annihilation_navy) * commandFactor(army) *
                   (1 + getExp2ArmyStyle(army, Exertion::navyAttack)) * getLeaderSolo(army).NavyAttack *
                   (1 + getArmyBoat(army).Attack * 0.1) * getEquipmentFactor(army, &ArmyEffect::navyattack));
}

double getCityAttack(Army army) {
  return std::ceil(siegeBase(army) * (1 + getExp2ArmyStyle(army, Exertion::siege)) *
                   (0.5 + formationValue(army, &FormationRow::CityAttack) * 0.1) * getLeaderSolo(army).CityAttack *
                   getEquipmentFactor(army, &ArmyEffect::cityattack));
}

double getCityAttack2Navy(Army army) {
  return std::ceil(siegeBase(army) * (1 + getExp2ArmyStyle(army, Exertion::siegeFromWater)) *
                   getLeaderSolo(army).CityAttack * (1 + getArmyBoat(army).CityAttack * 0.01) *
                   getEquipmentFactor(army, &ArmyEffect::cityattack));
}

double getLandDefense(Army army) {
  return std::ceil(defenseBase(army, true) * (1 + formationValue(army, &FormationRow::Defense) * 0.05) *
                   getLeaderSolo(army).Defense * getEquipmentFactor(army, &ArmyEffect::defense));
}

double getNavyDefense(Army army) {
  const Hero leader = army.Leader();
  const double seamanship = leader ? 1 + leader->ShuiBing * 0.00001 : 1;
  return std::ceil(defenseBase(army, false) * seamanship * getLeaderSolo(army).Defense *
                   (1 + getArmyBoat(army).Defense * 0.02) * getEquipmentFactor(army, &ArmyEffect::defense));
}

double getFightDefense(Army army) { return isOnWater(army) ? getNavyDefense(army) : getLandDefense(army); }

double getFirmness(Army army) {
  return std::ceil(getFightDefense(army) * (army->extra.army_food > 0 ? rationsDefense : 1));
}

double getHatredFactor(Hero leader, Id enemyFaction) {
  return leader && isEnermyInfluence(leader, enemyFaction) ? hatredFactor : 1;
}

double getArmyPower(Army army) {
  return getLandAttack(army) + getNavyAttack(army) + getCityAttack(army) + getCityAttack2Navy(army) +
         getLandDefense(army) + getNavyDefense(army);
}

double getAttackDamage2Army(Army army, Army target) {
  if (!target) return 0;
  const double attack = isOnWater(army) ? getNavyAttack(army) : getLandAttack(army);
  const double blow = attack * 10 * levelFactor(army) / std::max(1.0, getFirmness(target)) + getArmyCount(army) * 0.02;
  return casualties(army, blow, target->InfluenceID, getArmyCount(target));
}

double getAttackDamage2City(Army army, City target) {
  if (!target) return 0;
  const double defenders = getDefendingForce(target);
  if (defenders <= 0) return 0;
  const double attack = isOnWater(army) ? getCityAttack2Navy(army) : getCityAttack(army);
  const double blow = attack * levelFactor(army) / (getCityDefense(target, defenders) + 1) + getArmyCount(army) * 0.015;
  return casualties(army, blow, target->InfluenceID, defenders);
}
