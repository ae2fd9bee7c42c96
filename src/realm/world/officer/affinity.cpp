#include "realm/world/officer/affinity.hpp"

#include "base/lists.hpp"
#include "realm/world/officer/identity.hpp"

namespace {

constexpr double circle = 999;  // 0 and 999 are the same place
constexpr double farthest = 500;

}  // namespace

double getFriendlyDValue(Hero hero, Hero other) {
  if (!other) return 0;
  const double difference = std::abs(hero->Friendly - other->Friendly);
  return difference > farthest ? std::abs(difference - circle) : difference;
}

double getFriendlyDValue2(Hero hero, Hero other) { return other ? farthest - getFriendlyDValue(hero, other) : 0; }

void setCloseFriendly2Hero(Hero hero, Hero other, double step) {
  if (!other) return;
  const double own = hero->Friendly;
  const double goal = other->Friendly;
  if (own != goal) hero.Friendly(own > goal ? std::max(goal, own - step) : std::min(goal, own + step));
}

bool canBeDrawnTo(Hero hero, Hero other) {
  return other && hero->Friendly != other->Friendly && std::abs(hero->Friendly - other->Friendly) <= farthest;
}

bool isEnermyInfluence(Hero hero, Id faction) { return faction && contains(hero->extra.enermy_influence, faction); }

void addEnermyInfluence(Hero hero, Id faction) {
  if (faction && isLive(hero)) addOnce(hero.edit().extra.enermy_influence, faction);
}

void removeEnermyInfluence(Hero hero, Id faction) { removeFirst(hero.edit().extra.enermy_influence, faction); }
