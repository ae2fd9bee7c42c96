#include "realm/world/army/status.hpp"

#include "base/lists.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/duellist.hpp"
#include "store/story.hpp"

namespace {

constexpr double moraleOfHighSpirits = 50;
constexpr double longestChaos = 30;

// How firm a hand its officers have on the men.
double authority(Army army) {
  return sumOf(army.officers(), [](Hero officer) { return officer.Control(); }) +
         5 * getOfficerSkill(army, heroSkill::rally);
}

void beginSpell(Army army, Id status, double days) {
  army.edit().Status = status;
  army.edit().extra.army_status_days = days;
}

}  // namespace

void setArmyNormal(Army army) { beginSpell(army, armyStatus::normal, 0); }

void setArmyEncourage(Army army, double days) {
  if (days <= 0) days = std::ceil(std::sqrt(authority(army)));
  beginSpell(army, armyStatus::encouraged, days);
  army.edit().Morale += moraleOfHighSpirits;
}

bool setArmyChaos(Army army, double days) {
  if (isNoChaos2Solo(army.Leader())) return false;
  if (days <= 0)
    days = longestChaos - std::ceil(std::sqrt(authority(army) + 8 * getOfficerSkill(army, heroSkill::discipline)));
  beginSpell(army, armyStatus::chaos, days);
  return true;
}

void setArmyStatus(Army army, Id status) {
  if (status == armyStatus::normal) setArmyNormal(army);
  if (status == armyStatus::encouraged) setArmyEncourage(army);
  if (status == armyStatus::chaos) setArmyChaos(army);
}

std::string getArmyStatus(Army army) { return army.story().reference.army_status[army->Status].Name; }

bool isChaos(Army army) { return army->Status == armyStatus::chaos; }

bool wasInChaos(Army army) {
  return army->extra.chaos_round != 0 && army->extra.chaos_round == army.story().round() - 1;
}
