#include "realm/affairs/duels/moves.hpp"

#include <functional>

#include "realm/world/officer/character.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

using enum DuelAction;
using Luck = std::function<double()>;  // from 0 up to 1

constexpr double selfSkillReserve = 100;  // the strategy that a skill on oneself asks for, whatever it costs

struct Temper {
  double attack = 0, defence = 0;
  double quitsBelow = 0;  // a share of his full blood
};

Temper temperOf(Hero hero) {
  return byTrait<Temper>(hero->extra.personality, {{100, 20, .1}, {80, 40, .2}, {60, 60, .3}, {20, 80, .4}});
}

const ArmySkillRow& rowOf(const Duellist& fighter, Id skill) {
  return fighter.hero.story().reference.army_skill[skill];
}

// An art of peace has a damage only as the price of learning it, and that would make it the hardest blow of all.
bool isForFighting(const Duellist& fighter, Id skill) {
  const ArmySkillRow& row = rowOf(fighter, skill);
  return row.Land > 0 || row.Water > 0 || row.City > 0;
}

// The strategy for so much of a skill's damage: the wise pay less.
double strategyFor(const Duellist& fighter, double damage) {
  return damage * 100 / (10 + getMathSQRT(fighter.hero.Intelligence()));
}

// One attribute weighed by his whole stance, another by gathered power alone.
double weigh(const Duellist& fighter, double byStance, double byPower, const Luck& luck) {
  const auto gathered = [&] { return fighter.power_mode ? .2 + .1 * luck() : 0; };
  const double guarded = fighter.defense_mode ? .05 + .05 * luck() : 0;
  const double stance = 1 + guarded + gathered();
  return byStance * stance + byPower * (1 + gathered());
}

double skillAttack(const Duellist& fighter, Id id, const Luck& luck) {
  if (isSelfSkill(fighter, id)) return 0;
  const ArmySkillRow& row = rowOf(fighter, id);
  const double power = fighter.hero.Power(), wit = fighter.hero.Intelligence();
  const double force =
      weigh(fighter, .2 * power, 2 * wit, luck) + 100 * isHaveSkill(fighter.hero, id) + row.Max + fighter.morale;
  const double success = row.Success + luck() * (1 - row.Success);
  return 3 * wit + 2 * power + std::ceil(row.Damage * getMathSQRT(force) * success);
}

double attackOf(const Duellist& fighter, DuelMove move, const Luck& luck) {
  const auto blow = [&](double byStance, double byPower) {
    const double power = fighter.hero.Power();
    const double force = weigh(fighter, byStance * power, byPower * power, luck) + temperOf(fighter.hero).attack;
    return std::ceil(force) + std::trunc(fighter.morale + luck() * (100 - fighter.morale));
  };
  if (move.action == attack) return blow(1, .6);
  if (move.action == doubleHit) return blow(1.8, 1.5);
  return move.action == skill ? skillAttack(fighter, move.skill, luck) : 0;
}

double defenceOf(const Duellist& fighter, DuelAction action, const Luck& luck) {
  constexpr double ofTheSwift = 100;
  const Hero hero = fighter.hero;
  const double power = hero.Power();
  const auto guard = [&](double byStance, double byPower) {
    return std::ceil(weigh(fighter, byStance, byPower, luck) + temperOf(hero).defence);
  };
  switch (action) {
    case doubleHit: return guard(.3 * power, .2 * power);
    case defend: return guard(power, .8 * power);
    case gather: return guard(.2 * power, .1 * hero.Intelligence());
    case quit: return guard(.1 * power, .1 * power) + (isHaveSkill(hero, heroSkill::speed) > 0 ? ofTheSwift : 0);
    default: return guard(.6 * power, .2 * power);
  }
}

DuelValues valuesOf(const Duellist& fighter, DuelMove move, const Luck& luck) {
  const double blow = attackOf(fighter, move, luck);
  return {blow, defenceOf(fighter, move.action, luck)};
}

DuelMove pickSkill(Duellist& fighter) {
  const double rate = std::ceil(strategyFor(fighter, 1));
  for (Id id : fighter.hero.story().random.randomSort(getHeroSkill(fighter.hero))) {
    const double price = isSelfSkill(fighter, id) ? selfSkillReserve : rowOf(fighter, id).Damage * rate;
    if (!isForFighting(fighter, id) || price <= 0 || price > fighter.intelligence) continue;
    fighter.intelligence -= price;
    return {skill, id};
  }
  return {attack};
}

}  // namespace

double getDuelSkillCost(const Duellist& fighter, Id id) {
  return std::ceil(strategyFor(fighter, rowOf(fighter, id).Damage));
}

std::vector<Id> getDuelSkills(const Duellist& fighter) {
  return filtered(getHeroSkill2(fighter.hero), [&](Id id) { return isForFighting(fighter, id); });
}

bool isSelfSkill(const Duellist& fighter, Id id) { return rowOf(fighter, id).To > 0; }

double getDuelHealing(const Duellist& fighter, Id id) {
  return std::ceil(std::abs(rowOf(fighter, id).SelfDeadSoldier) / 100);
}

bool isHeroDoubleHitEnabled(const Duellist& fighter) { return fighter.intelligence >= doubleHitCost; }

bool isHeroSkillEnabled(const Duellist& fighter) {
  return std::ranges::any_of(getDuelSkills(fighter), [&](Id id) {
    const double needed = isSelfSkill(fighter, id) ? selfSkillReserve : getDuelSkillCost(fighter, id);
    return needed > 0 && needed <= fighter.intelligence;
  });
}

DuelValues rollDuelValues(const Duellist& fighter, DuelMove move) {
  return valuesOf(fighter, move, [&random = fighter.hero.story().random] { return random.unit(); });
}

DuelValues expectDuelValues(const Duellist& fighter, DuelMove move) {
  return valuesOf(fighter, move, [] { return .5; });
}

DuelMove chooseDuelMove(Duellist& fighter) {
  constexpr std::array habits{gather, defend, defend, attack, attack, attack, doubleHit, doubleHit, defend, skill};
  Random& random = fighter.hero.story().random;
  if (random.chance(.5) && fighter.blood < fighter.max_blood * temperOf(fighter.hero).quitsBelow) return {quit};
  const DuelAction wish = random.pick(habits);
  if (wish == skill && isHeroSkillEnabled(fighter)) return pickSkill(fighter);
  if (wish == skill || wish == doubleHit) return {isHeroDoubleHitEnabled(fighter) ? doubleHit : attack};
  return {wish};
}
