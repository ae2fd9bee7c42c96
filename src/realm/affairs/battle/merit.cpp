#include "realm/affairs/battle/merit.hpp"

namespace {

constexpr double meritOfVictory = 20, meritPerMan = 0.01;

void addGovernorMerit(City city, double merit) {
  if (const Hero governor = city.Leader()) governor.edit().Credit += merit;
}

void addMerit(Army army, double forLeader, double forHelpers) {
  for (Hero officer : army.officers()) officer.edit().Credit += officer->ID == army->LeaderID ? forLeader : forHelpers;
}

void addMeritForMen(Army army, double men, int sign) {
  addMerit(army, sign * std::ceil(men * meritPerMan), sign * std::ceil(men / 300));
}

}  // namespace

void setCityKillToCredit(City city, double killed) { addGovernorMerit(city, std::ceil(killed * meritPerMan)); }

void setCityAnnihiationToCredit(City city) { addGovernorMerit(city, meritOfVictory); }

void setCityDeathToCredit(City city, double lost) { addGovernorMerit(city, -std::ceil(lost * meritPerMan)); }

void setCityBeSurrenderToCredit(City city) { addGovernorMerit(city, -meritOfVictory); }

void setArmyKillToCredit(Army army, double men) { addMeritForMen(army, men, 1); }

void setArmyDeathToCredit(Army army, double men) { addMeritForMen(army, men, -1); }

void setArmyAnnihiationToCredit(Army army) { addMerit(army, meritOfVictory, meritOfVictory); }

void setArmyBeAnnihiationToCredit(Army army) { addMerit(army, -meritOfVictory, -meritOfVictory); }
