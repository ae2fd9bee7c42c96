#include "screens/map/battle/battle_show.hpp"

#include "base/lists.hpp"
#include "realm/affairs/map/fog.hpp"
#include "screens/map/battle/battle_artworks.hpp"
#include "screens/map/battle/choreography.hpp"
#include "screens/map/markers/marcher.hpp"
#include "stage/stage.hpp"
#include "store/story.hpp"
#include "toolkit/global/music.hpp"

using art::P;

namespace {

constexpr double clipTime = 800, numberTime = 850, calloutTime = 1100, explosionTime = 620;
constexpr double soundGap = 110;  // twenty armies are no louder than five
constexpr P chest{0, -20};        // from the foot of a figure
const std::string seenThroughClip = "layouts/skill/shipo";

std::string soundOf(Weapon weapon, bool isDouble) {
  if (weapon == Weapon::arrows) return takeOf(Sound::arrows);
  if (weapon == Weapon::blade) return takeOf(isDouble ? Sound::attack : Sound::doubleHit);
  return "sound/effect/rockfall";
}

}  // namespace

BattleShow::BattleShow(MapView& view, const StoryInfo& story, Battleground ground, ArmyMarkers& armies,
                       CityMarkers& cities)
    : view_(view),
      story_(story),
      armies_(armies),
      cities_(cities),
      effects_(view.addFloor()),
      fronts_(view, story, ground, armies, cities),
      words_(view.addFloor()) {}

double BattleShow::play(std::span<const MapEvent* const> blows, double delay, double pace) {
  const auto seen = filtered(blows, [this](const MapEvent* blow) { return sees(*blow); });
  if (seen.empty()) return 0;
  origin_ = view_.stage()->clock.now() + delay;
  pace_ = pace;
  const Choreography plan = choreograph(seen);
  for (const Cue& cue : plan.cues) stageBlow(cue);
  stageLosses(plan.cues);
  return delay + plan.length / pace;
}

bool BattleShow::sees(const MapEvent& blow) const {
  const auto isSeen = [this](MapPoint point) { return view_.shows(point) && !isMasked(story_, point); };
  return isSeen(blow.from) || std::ranges::any_of(blow.impacts, isSeen, &Impact::point);
}

// ---- time and place

Moment BattleShow::during(double start, double length) const { return {origin_ + start / pace_, length / pace_}; }

// For what is to be read or seen whole, however much the player hurries. The next day does not wait for it.
Moment BattleShow::lingering(double start, double length) const {
  return {origin_ + start / pace_, length / std::sqrt(std::max(1., pace_))};
}

void BattleShow::at(double time, std::function<void()> act) {
  stage::Clock& clock = view_.stage()->clock;
  clock.after(effects_, during(time, 0).start - clock.now(), std::move(act));
}

// Begun so much earlier that it strikes at `blow`.
void BattleShow::sound(double blow, const std::string& effect, Rank rank) {
  if (effect.empty()) return;
  at(blow - timeToBlow(effect) * pace_, [this, effect, rank] {
    const double now = view_.stage()->clock.now();
    if (now < quietUntil_ && rank == Rank::common) return;
    quietUntil_ = now + soundGap;
    setGameVoice2URL(effect);
  });
}

P BattleShow::footOf(Id id, bool isCity, MapPoint otherwise) const {
  if (const Marcher* marker = isCity ? nullptr : armies_.find(id)) return marker->finalStand();
  return middleOf({id, isCity}, armies_, cities_).value_or(P{otherwise.x, otherwise.y});
}

double BattleShow::sizeOnMap() const { return sizeOfThings(view_.camera().scale()) / view_.camera().scale(); }

// ---- those who strike

void BattleShow::stageBlow(const Cue& cue) {
  const MapEvent& blow = *cue.blow;
  const Impact& first = blow.impacts.front();
  const bool byCity = blow.kind == MapEvent::shot;
  const P from = footOf(blow.who, byCity, blow.from), target = footOf(first.target, first.isCity, first.point);
  const double launch = cue.lands - flightTime;
  Marcher* marker = byCity ? nullptr : armies_.find(blow.who);
  const Weapon weapon = marker ? weaponOf(marker->figure()) : Weapon::arrows;

  if (blow.tactic) stageTactic(cue, from);
  if (first.outcome != Impact::helped) {
    if (marker) marker->rehearse(Deed::strike, target);
    at(launch, [this, who = marker ? blow.who : Id(), target, length = blowTime / pace_] {
      if (Marcher* striker = armies_.find(who)) striker->strike(target, length);
    });
    for (double lag = 0; lag <= (blow.isDouble ? 90 : 0); lag += 90)
      letFly(effects_, weapon, from + chest * sizeOnMap(), target + chest * (sizeOnMap() * (1 - lag / 90)), sizeOnMap(),
             during(launch + 30 + lag, flightTime));
    if (!blow.tactic) sound(cue.lands, soundOf(weapon, blow.isDouble));
  }
  for (size_t i = 0; i < blow.impacts.size(); ++i) stageImpact(cue, i, weapon);
}

void BattleShow::stageTactic(const Cue& cue, P from) {
  const MapEvent& blow = *cue.blow;
  const ArmySkillRow& tactic = story_.reference.army_skill[blow.tactic];
  const double scale = view_.camera().scale();
  const Marcher* marker = blow.kind == MapEvent::shot ? nullptr : armies_.find(blow.who);
  const art::map::Faction user = marker ? marker->party().banner : cities_.shownPlateOf(blow.who).owner;
  playOnce(effects_, view_.album(), clipArtwork(tactic.AttackMovie, scale), from, lingering(cue.start, clipTime));
  letRise(words_, view_.album(), calloutArtwork(tactic.Name, user, view_.letterScale(), scale),
          from - P{0, 66 * sizeOnMap()}, 16 * sizeOnMap(), lingering(cue.start, calloutTime));
  sound(cue.lands, tactic.SkillVoice);
}

// ---- those who are struck

void BattleShow::stageImpact(const Cue& cue, size_t index, Weapon weapon) {
  const Impact& impact = cue.blow->impacts[index];
  const double scale = view_.camera().scale();
  const P foot = footOf(impact.target, impact.isCity, impact.point);
  if (impact.outcome == Impact::seenThrough) {
    playOnce(effects_, view_.album(), clipArtwork(seenThroughClip, scale), foot, lingering(cue.lands - 150, clipTime));
    return sound(cue.lands, takeOf(Sound::skill));
  }

  const std::string& clip = story_.reference.army_skill[cue.blow->tactic].TargetMovie;
  playOnce(effects_, view_.album(), clipArtwork(clip, scale), foot, lingering(cue.lands - flightTime, clipTime));
  if (impact.isCity) {
    const stage::Box walls = cities_.areaOf(impact.target);
    const P spot = foot + P{walls.w * dice_.in(-.36, .36), walls.h * dice_.in(-.15, .3)};
    const double size = weapon == Weapon::stones || weapon == Weapon::ram ? 1.3 : .85;
    playOnce(effects_, view_.album(), explosionArtwork(dice_.upTo(art::battle::explosionCount), size, scale), spot,
             lingering(cue.lands, explosionTime));
    stageCityHit(impact, cue.menLeft[index], cue.lands);
  } else {
    if (impact.outcome != Impact::helped && clip.empty())
      playOnce(effects_, view_.album(), signalArtwork("hit", sizeOfThings(scale), scale),
               foot + P{dice_.in(-18, 18), dice_.in(-6, 6)} * sizeOnMap(), lingering(cue.lands, 260));
    stageArmyHit(impact, cue.menLeft[index], cue.lands);
  }
  if (impact.outcome == Impact::taken) stageConquest(impact, foot, cue.lands);
}

// Losses that follow hard on each other add up in one number, which rises after the last of them.
void BattleShow::stageLosses(const std::vector<Cue>& cues) {
  constexpr double longestPause = 450;
  struct Loss {
    double time, men;
    const Impact* impact;
  };
  std::vector<Loss> losses;
  for (const Cue& cue : cues)
    for (const Impact& impact : cue.blow->impacts)
      if (impact.damage != 0 || impact.outcome == Impact::hit) losses.push_back({cue.lands, impact.damage, &impact});
  std::ranges::stable_sort(losses, {}, &Loss::time);

  const double letters = view_.letterScale(), scale = view_.camera().scale();
  for (auto loss = losses.begin(); loss != losses.end(); ++loss) {
    const Impact& impact = *loss->impact;
    const auto next = std::find_if(loss + 1, losses.end(), [&](const Loss& later) {
      return later.impact->target == impact.target && (later.impact->damage < 0) == (impact.damage < 0);
    });
    const P spot =
        footOf(impact.target, impact.isCity, impact.point) + chest * (impact.damage < 0 ? 0 : 1.4 * sizeOnMap());
    Artwork number = numberArtwork(loss->men, letters * (impact.isCity ? 1.25 : .9), scale);
    if (next == losses.end() || next->time - loss->time > longestPause) {
      letRise(words_, view_.album(), std::move(number), spot, 30 * letters / scale, lingering(loss->time, numberTime));
      continue;
    }
    next->men += loss->men;
    if (next->time > loss->time)
      letLeap(words_, view_.album(), std::move(number), spot, during(loss->time, next->time - loss->time));
  }
}

void BattleShow::stageArmyHit(const Impact& impact, double men, double time) {
  const bool falls = impact.outcome == Impact::destroyed;
  if (Marcher* marker = armies_.find(impact.target); marker && falls) {
    marker->rehearse(Deed::fall);
    sound(time + fallTime * .4, takeOf(Sound::manFalls));
  }
  at(time, [this, impact, men, falls, length = fallTime / pace_] {
    Marcher* marker = armies_.find(impact.target);
    if (!marker) return;
    fronts_.setMen({impact.target}, men);
    if (const auto& plate = marker->party().plate) marker->setPlate(plateAfter(*plate, impact, men));
    if (falls) marker->fall(length);
    else if (impact.outcome != Impact::helped) marker->flinch();
  });
}

void BattleShow::stageCityHit(const Impact& impact, double men, double time) {
  at(time, [this, impact, men] {
    fronts_.setMen({impact.target, true}, men);
    cities_.setPlate(impact.target, plateAfter(cities_.shownPlateOf(impact.target), impact, men));
  });
}

// The walls burst, the old flag comes down, the new one goes up, and a seal says what has happened.
void BattleShow::stageConquest(const Impact& impact, P foot, double time) {
  constexpr double flagTime = 1500, greatFlag = 2.2;
  const double letters = view_.letterScale(), scale = view_.camera().scale(), unit = letters / scale;
  const City city = story_.cities[impact.target];
  for (int kind = 0; kind < art::battle::explosionCount; ++kind)
    playOnce(effects_, view_.album(), explosionArtwork(kind, 1.9, scale), foot + P{(kind - 1) * 46., 22} * sizeOnMap(),
             lingering(time + kind * 90, explosionTime * 1.4));
  sound(time, "sound/effect/thunder", Rank::great);
  at(time + fallTime * .3, [this, id = impact.target] { fronts_.giveUp(id); });

  const auto hoist = [&](const art::map::Faction& owner, double from, double height, Moment moment) {
    if (owner.seal.empty()) return;
    letRise(words_, view_.album(), flagArtwork(owner, letters * greatFlag, scale),
            foot + P{-.4 * flagSize.x * greatFlag, from - flagSize.y * greatFlag} * unit, height * unit, moment);
  };
  hoist(cities_.shownPlateOf(impact.target).owner, -10, -60, during(time, fallTime / 2));
  stamp(words_, view_.album(), stampArtwork(city ? "攻陷" : "摧毁", letters, scale), foot + P{-62, -38} * unit,
        lingering(time + fallTime * .4, flagTime));
  if (!city) return;
  hoist(flagOf(city.influence()), 50, 60, lingering(time + fallTime * .4, flagTime));
  at(time + fallTime * .4, [this, id = city->ID, plate = plateOf(city)] {
    cities_.setPlate(id, plate);
    setGameVoice(Sound::gatherPower);
  });
}
