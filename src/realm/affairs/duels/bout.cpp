#include "realm/affairs/duels/bout.hpp"

#include "store/story.hpp"

namespace {

using enum DuelAction;

double costOf(const Duellist& fighter, DuelMove move) {
  if (move.action == doubleHit) return doubleHitCost;
  return move.action == skill ? getDuelSkillCost(fighter, move.skill) : 0;
}

bool canPay(const Duellist& fighter, DuelMove move) {
  if (move.action == skill && !contains(getDuelSkills(fighter), move.skill)) return false;
  return costOf(fighter, move) <= fighter.intelligence;
}

DuelDeed begin(Duellist& fighter, DuelMove move) {
  const DuelDeed deed{.move = move, .values = rollDuelValues(fighter, move), .hadGathered = fighter.power_mode};
  fighter.intelligence = std::max(0., fighter.intelligence - costOf(fighter, move));
  if (move.action == defend) fighter.defense_mode = true;
  else if (move.action == gather) fighter.power_mode = true;
  else fighter.defense_mode = fighter.power_mode = false;
  return deed;
}

void land(DuelDeed& deed, Duellist& fighter, Duellist& other, double othersDefence) {
  if (deed.move.action == skill && isSelfSkill(fighter, deed.move.skill)) {
    deed.healing = getDuelHealing(fighter, deed.move.skill);
    deed.heartening = fighter.hero.story().reference.army_skill[deed.move.skill].SelfMorale;
  }
  deed.damage = std::max(0., deed.values.attack - othersDefence);
  fighter.blood += deed.healing;
  fighter.morale += deed.heartening;
  other.blood -= deed.damage;
}

DuelStatus judge(const Duellist& fighter, DuelAction action) {
  if (fighter.blood < -200) return DuelStatus::crushed;
  if (fighter.blood < -100) return DuelStatus::fallenHard;
  if (fighter.blood <= 0) return DuelStatus::fallen;
  return action == quit ? DuelStatus::withdrawn : DuelStatus::standing;
}

void regainStrategy(Duellist& fighter) {
  const double wit = fighter.hero.Intelligence(), power = fighter.hero.Power();
  const double source = fighter.power_mode ? 2 * wit + power : .5 * wit + .2 * power;
  const double gain = std::ceil(source * fighter.hero.story().random.range(.15, .3));
  fighter.intelligence = std::min(fighter.max_intelligence, fighter.intelligence + gain);
}

DuelExchange exchangeBlows(DuelBout& bout, DuelMove ours, DuelMove theirs) {
  DuelExchange exchange;
  exchange.ours = begin(bout.ours, canPay(bout.ours, ours) ? ours : DuelMove{});
  exchange.theirs = begin(bout.theirs, theirs);
  land(exchange.ours, bout.ours, bout.theirs, exchange.theirs.values.defence);
  land(exchange.theirs, bout.theirs, bout.ours, exchange.ours.values.defence);
  bout.ours.status = judge(bout.ours, exchange.ours.move.action);
  bout.theirs.status = judge(bout.theirs, exchange.theirs.move.action);

  bout.isDrawn = ++bout.round > ROUND_COUNT && !bout.isOver();
  const bool isDecided = bout.isOver();
  for (Duellist* fighter : {&bout.ours, &bout.theirs}) {
    if (isDecided) ++(fighter->stands() ? fighter->win : fighter->lose);
    else if (bout.isDrawn) fighter->status = DuelStatus::withdrawn;
    else regainStrategy(*fighter);
  }
  return exchange;
}

}  // namespace

DuelExchange playDuelRound(DuelBout& bout, DuelMove ours, DuelMove theirs) {
  return exchangeBlows(bout, ours, canPay(bout.theirs, theirs) ? theirs : DuelMove{});
}

DuelExchange playDuelRound(DuelBout& bout, DuelMove ours) {
  return exchangeBlows(bout, ours, chooseDuelMove(bout.theirs));
}
