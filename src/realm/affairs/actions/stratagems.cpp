#include "realm/affairs/actions/stratagems.hpp"

#include "realm/affairs/soldiering/departure.hpp"
#include "realm/affairs/soldiering/shelter.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/status.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/kinds.hpp"

void Stratagem::fields(Fields& f) {
  using Self = Stratagem;
  F(army, "army"), F(influence, "influence"), F(last_days), F(city, "city"), F(hero, "hero");
}

void Reinforcement::Unit::fields(Fields& f) {
  using Self = Unit;
  F(index), F(style), F(count);
}

void Reinforcement::fields(Fields& f) {
  using Self = Reinforcement;
  F(army, "army"), F(influence, "influence"), F(city, "city"), F(rescue);
}

namespace {

enum class Side { own, foreign };

Army findTarget(Action action, Side side) {
  const Army army = action.story().armies[action->army];
  if (!army || !army->isOut || !action.story().influences[action->influence]) return {};
  const bool isOwn = army->InfluenceID == action->influence;
  return isOwn == (side == Side::own) ? army : Army();
}

double lastingDays(Action action) { return std::trunc(decode<Stratagem>(action->Content).last_days); }

// What his own stratagems come to is told to the player at once, and so is what changes his orders.
void report(Action action, Army army, const char* outcome, bool changesOrders = false) {
  StoryInfo& story = action.story();
  const Influence schemer = story.influences[action->influence];
  const News line{.content = army->Name + outcome, .info_type = noteTopic::errands, .point = army.point()};
  if (isInfluence2Player(schemer) || (isArmy2Player(army) && changesOrders)) addAlert(story, line.content);
  addFactionInfo(isArmy2Player(army) ? army.influence() : schemer, line);
}

// Returns how many come too late: the army has changed the style of that unit meanwhile.
double fillUnit(Army army, const Reinforcement::Unit& unit) {
  const int slot = toInt(unit.index);
  if (slot < 0 || slot >= armySlot::count || !unit.style || army->ArmyStyle[slot] != unit.style) return unit.count;
  army.edit().ArmyCount[slot] += unit.count;
  return 0;
}

}  // namespace

void setArmyEncourage(Action action) {
  const Army army = findTarget(action, Side::own);
  if (!army) return;
  setArmyEncourage(army, lastingDays(action));
  report(action, army, "受到激励，全军士气高昂。");
}

void setArmyChaos(Action action) {
  const Army army = findTarget(action, Side::foreign);
  if (army && setArmyChaos(army, lastingDays(action))) report(action, army, "不幸中了计谋，部队一片混乱。");
}

void setArmyFakeOrder(Action action) {
  const Army army = findTarget(action, Side::foreign);
  if (!army) return;
  report(action, army, "中计被迫撤退。", true);  // first: the retreat may end the army
  for (Army warned : getInfluenceArmy(army.influence())) warned.edit().extra.fooled = 1;
  setArmyRetreat(army);
}

void setArmyRescue(Action action) {
  StoryInfo& story = action.story();
  const auto sent = decode<Reinforcement>(action->Content);
  const Army army = story.armies[sent.army];
  const bool isStillOurs = army && army->InfluenceID == sent.influence;
  const double turnedBack = sumOf(
      sent.rescue, [&](const Reinforcement::Unit& unit) { return isStillOurs ? fillUnit(army, unit) : unit.count; });
  if (turnedBack <= 0) return;
  const City home = story.cities[sent.city];
  const City quarters = receiveTroops(story, sent.influence, {turnedBack}, home, home);
  if (!isInfluence2Player(story.influences[sent.influence])) return;
  addAlert(story, fmt::format("主公，{}名援兵未能与所援之部会合，{}。", numberText(turnedBack),
                              quarters ? "已回到【" + quarters.Name() + "】" : "无处可归，就此解甲归田"));
}
