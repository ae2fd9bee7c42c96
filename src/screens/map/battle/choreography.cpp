#include "screens/map/battle/choreography.hpp"

#include <algorithm>
#include <map>

namespace {

constexpr double longestGap = 130, longestVolley = 700;  // between the blows on one target; of all of them
constexpr double breath = 60;                            // between being hit and answering

// An army and a place may have the same ID.
using Key = std::pair<Id::Code, bool>;
Key keyOf(const Impact& impact) { return {impact.target, impact.isCity}; }
Key actorOf(const MapEvent& blow) { return {blow.who, blow.kind == MapEvent::shot}; }

bool isEnd(const Impact& impact) { return impact.outcome == Impact::destroyed || impact.outcome == Impact::taken; }

struct Dancer {
  int attackers = 0, struck = 0;  // all who choose him for their target, and how many of them have their cue
  double freeAt = 0;              // from his own blows
  double newLordAt = 0;           // of a place that has fallen: its old friends strike it only under its new flag
  double lastLanding = 0;         // of those that he gives or takes
};
using Dancers = std::map<Key, Dancer>;

void schedule(Cue& cue, double earliest, Dancers& dancers) {
  const MapEvent& blow = *cue.blow;
  const double windUp = flightTime + (blow.tactic ? castTime : 0);
  Dancer& actor = dancers[actorOf(blow)];
  cue.start = std::max(earliest, actor.freeAt);
  for (const Impact& impact : blow.impacts) {
    const Dancer& target = dancers[keyOf(impact)];
    cue.start = std::max({cue.start, target.newLordAt, isEnd(impact) ? target.lastLanding + breath - windUp : 0});
  }
  cue.lands = cue.start + windUp;

  // A city has archers on every wall, and an army that many strike answers them in a hurry.
  if (blow.kind == MapEvent::struck)
    actor.freeAt = cue.start + std::min(windUp - flightTime + blowTime, 2 * longestVolley / (1 + actor.attackers));
  actor.lastLanding = std::max(actor.lastLanding, cue.lands);
  for (const Impact& impact : blow.impacts) {
    Dancer& target = dancers[keyOf(impact)];
    target.lastLanding = std::max(target.lastLanding, cue.lands);
    if (impact.outcome == Impact::taken) target.newLordAt = cue.lands + fallTime / 2;
  }
}

// The plates count down in the order in which the blows are seen to land, and end where the rules have ended.
void countDown(std::vector<Cue>& cues) {
  std::map<Key, double> men;
  std::vector<Cue*> byLanding;
  for (Cue& cue : cues) {
    for (const Impact& impact : cue.blow->impacts) men.try_emplace(keyOf(impact), impact.menBefore);
    byLanding.push_back(&cue);
  }
  std::ranges::stable_sort(byLanding, {}, &Cue::lands);
  for (Cue* cue : byLanding)
    for (const Impact& impact : cue->blow->impacts) {
      double& left = men[keyOf(impact)];
      left = isEnd(impact) ? impact.men : std::max(0., left + impact.men - impact.menBefore);
      cue->menLeft.push_back(left);
    }
}

}  // namespace

Choreography choreograph(std::span<const MapEvent* const> blows) {
  Dancers dancers;
  for (const MapEvent* blow : blows)
    if (!blow->isAnswer) ++dancers[keyOf(blow->impacts.front())].attackers;

  Choreography plan;
  for (const MapEvent* blow : blows) {
    double earliest = plan.cues.empty() ? 0 : plan.cues.back().lands + breath;
    if (!blow->isAnswer) {
      Dancer& target = dancers[keyOf(blow->impacts.front())];
      earliest = target.struck++ * std::min(longestGap, longestVolley / target.attackers);
    }
    Cue& cue = plan.cues.emplace_back(Cue{blow});
    schedule(cue, earliest, dancers);
    const double aftermath = std::ranges::any_of(blow->impacts, isEnd) ? fallTime : blowTime - flightTime;
    plan.length = std::max(plan.length, cue.lands + aftermath);
  }
  countDown(plan.cues);
  return plan;
}
