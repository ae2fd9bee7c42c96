#include "realm/world/army/skills.hpp"

#include "base/lists.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/armies.hpp"

std::vector<Id> getArmySkill(Army army) {
  std::vector<Id> skills;
  const auto gather = [&](const std::vector<Id>& more) {
    for (Id skill : more) skills.insert(skills.end(), getArmySkill2Formation(army, skill) ? 2 : 1, skill);
  };
  for (Hero officer : army.officers())
    if (isHealthy(officer)) gather(getHeroSkill(officer));

  // A sick counsellor keeps the troops from using their own skills.
  if (const Hero counsellor = army.Counsellor(); counsellor && !isHealthy(counsellor)) return skills;
  eachUnit(army, [&](const ArmyStyleRow& style, double) { gather(getSkill2ArmyStyle(army.story(), style.ID)); });
  return skills;
}

bool getArmySkill2Formation(Army army, Id skill) {
  return contains(army.story().reference.army_skill[skill].FormationID, army->extra.formation);
}

bool isStudyEnableSkill(Id skill) {
  constexpr int lastTactic = 22;
  const int number = skill.number();
  return number >= 1 && number <= lastTactic && skill.text() == "S" + std::to_string(number);
}
