#include "realm/affairs/battle/tactic_odds.hpp"

#include "base/numbers.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/skills.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

double controlOf(Hero hero) { return hero ? hero.Control() : 0; }
double powerOf(Hero hero) { return hero ? hero.Power() : 0; }
double mastery(Hero hero, Id tactic) { return 1 + isHaveSkill(hero, tactic) * 0.1; }

// ---- whether it lands ----

// The officer who knows it best leads it, each with the gifts of his post.
double cunningOf(Army army, Id tactic) {
  const auto levelOf = [&](const PostHolder& holder) { return isHaveSkill(holder.hero, tactic); };
  const PostHolder best = std::ranges::max(getPostHolders(army), {}, levelOf);
  const Hero hero = best.hero;
  const double gifts = best.of(hero.Control() + hero.Power() * 0.5, hero.Power() + hero.Control() * 0.5,
                               hero.Intelligence() + hero.Knowledge() * 0.5);
  return gifts + levelOf(best) * 10 + army->Morale * 0.1;
}

double cunningOf(City city, Id tactic) {
  const Hero commander = getCommander(city);
  if (!commander) return 0;
  return (commander.Control() + commander.Intelligence() / 3 + city->ChengFang / 20 + city->JunShi / 50) *
         mastery(commander, tactic);
}

double vigilanceOf(Army army, Id tactic, double luck) {
  const Hero leader = army.Leader(), lieutenant = army.Lieutenant(), counsellor = army.Counsellor();
  if (!leader) return 0;
  const double arms = lieutenant ? lieutenant.Power() / 3 : leader.Power() / 4;
  const double wits = counsellor ? counsellor.Intelligence() / 3 : leader.Intelligence() / 4;
  return (leader.Control() * 0.5 + arms + wits + army->Morale * 0.2 + luck) * mastery(leader, tactic);
}

double vigilanceOf(City city, Id tactic, double luck) {
  const Hero commander = getCommander(city);
  if (!commander) return 0;
  const double works = city->ChengFang / 20 + city->JunShi / 50 + city->JianZhu / 60;
  return (commander.Control() * 0.5 + commander.Intelligence() / 3 + works + luck) * mastery(commander, tactic);
}

// ---- what it costs ----

double baseOf(const ArmySkillRow& tactic, Hero leader, Hero opponent) {
  const double lead = controlOf(leader) + powerOf(leader) - controlOf(opponent) - powerOf(opponent);
  return 100 * std::trunc(lead <= 0 ? tactic.Min : lead <= 50 ? tactic.Damage : tactic.Max);
}

double weightOfNumbers(double men) { return 0.5 + getMathSQRT(men) * 0.001; }

double extraLoss(const ArmySkillRow& tactic, Hero leader, Hero opponent) {
  if (!leader) return 0;
  return std::abs(tactic.EnemyDeadSoldier) * std::max(leader.Intelligence(), leader.Power()) /
         (100 + controlOf(opponent));
}

double lossByArmy(Army army, const ArmySkillRow& tactic, const Combatant& target) {
  Random& random = army.story().random;
  const double skill = random.unit() * 0.1 + tactic.Success + getOfficerSkill(army, tactic.ID) * 0.2;
  const double guard = target.isCity ? 1 : 1 - getFormation(target.army).Defense * 0.01;
  const double spirit = 1 + (army->Morale - (target.isCity ? 0.0 : double(target.army->Morale))) * 0.01;
  const double force = powerOf(army.Leader()) * 0.01 + powerOf(army.Lieutenant()) * 0.05;
  double loss = std::ceil(baseOf(tactic, army.Leader(), target.leader()) * skill * guard *
                          weightOfNumbers(getArmyCount(army)) * spirit * force);
  if (target.isCity && getArmySkill2Formation(army, tactic.ID)) loss *= random.range(1.2, 1.5);
  return std::clamp(std::ceil(loss * 0.1 + extraLoss(tactic, army.Leader(), target.leader())), 0.0, target.men());
}

double lossByCity(City city, const ArmySkillRow& tactic, Army target) {
  const Hero commander = getCommander(city), strongest = getMaxPowerHero(city);
  const double skill = city.story().random.unit() * 0.1 + tactic.Success + isHaveSkill(commander, tactic.ID) * 0.5;
  const double force = strongest ? strongest.Power() * 0.05 : powerOf(commander) * 0.01;
  const double loss =
      std::ceil(baseOf(tactic, commander, target.Leader()) * skill * weightOfNumbers(getTotalArmyCount(city)) * force);
  return std::ceil(loss * 0.1 + extraLoss(tactic, city.Leader(), target.Leader()));
}

}  // namespace

bool checkSkillZhong(const Combatant& user, Id tactic, const Combatant& target) {
  if (!user.isCity && !user.leader()) return false;
  const double luck = user.story().random.range(0, 20);
  const double cunning = user.isCity ? cunningOf(user.city, tactic) : cunningOf(user.army, tactic);
  return cunning >= (target.isCity ? vigilanceOf(target.city, tactic, luck) : vigilanceOf(target.army, tactic, luck));
}

double getTacticLoss(const Combatant& user, const ArmySkillRow& tactic, const Combatant& target) {
  return user.isCity ? lossByCity(user.city, tactic, target.army) : lossByArmy(user.army, tactic, target);
}
