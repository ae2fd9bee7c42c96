/*
 * Works out which armies and places are fighting, from the blows of a day or from the story, and
 * shows each fight with dust and a bar. The attacks held by the arrows are the source: findFights
 * groups them into fights, and the bars take their numbers from the members and from the losses
 * kept by ID. For a day, begin sets the state before the first blow, setMen and giveUp follow the
 * blows as they land, and refresh goes back to what the story says. Neither begin nor refresh
 * places anything, so layOut has to follow them.
 */
#include "screens/map/battle/fronts.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/battle/targets.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/reach.hpp"
#include "screens/map/battle/battle_artworks.hpp"
#include "screens/map/markers/marcher.hpp"
#include "stage/stage.hpp"
#include "store/map_event.hpp"
#include "store/story.hpp"

using art::P;

namespace {

// In dots: the plate below a place under attack, and the ground around both on which only arrows lie.
constexpr double plateHigh = 36, glacis = 34;
constexpr double dustSeconds = .5;

stage::Box widened(const stage::Box& box, double by) {
  return {box.x - by, box.y - by, box.w + 2 * by, box.h + 2 * by};
}

Combatant combatantOf(const StoryInfo& story, Fighter fighter) {
  if (fighter.isCity) return story.cities[fighter.id];
  return story.armies[fighter.id];
}

}  // namespace

Fronts::Fronts(MapView& view, const StoryInfo& story, Battleground ground, const ArmyMarkers& armies,
               const CityMarkers& cities)
    : view_(view),
      story_(story),
      armies_(armies),
      cities_(cities),
      dustFloor_(ground.dust),
      arrows_(ground.arrows.make<AttackArrows>(view, armies, cities)),
      bars_(view.addLayer()) {}

// ---- who fights

void Fronts::begin(std::span<const MapEvent* const> blows, double delay) {
  // Each step needs the one before: fights are grouped from the new attacks, and losses are
  // entered with the members of those fights.
  pointArrows(blows, delay);
  findFights();
  countLosses(blows);
}

// An army that goes on against the same target keeps yesterday's attack with its old time, so its
// arrow does not appear anew. One that helps keeps its arrow whatever the target, and gets none if
// it had none. Answers add no attack.
void Fronts::pointArrows(std::span<const MapEvent* const> blows, double delay) {
  const std::vector<Attack> yesterday = std::exchange(arrows_.attacks, {});
  std::vector<Id> fallen;
  for (const MapEvent* blow : blows) {
    const Impact& first = blow->impacts.front();
    const Attack attack{{blow->who}, {first.target, first.isCity}, view_.stage()->clock.now() + delay};
    // Asked before this blow's own impacts are added, so the blow that takes a place still gets
    // its arrow.
    const bool isTooEarly = contains(fallen, first.target);  // it would point at the attacker's own flag
    for (const Impact& impact : blow->impacts)
      if (impact.outcome == Impact::taken) fallen.push_back(impact.target);
    if (blow->isAnswer || isTooEarly || groundOf(attack.army).empty() || groundOf(attack.target).empty()) continue;
    const auto before = std::ranges::find(yesterday, attack.army, &Attack::army);
    const bool helps = first.outcome == Impact::helped;
    if (before != yesterday.end() && (helps || before->target == attack.target)) arrows_.attacks.push_back(*before);
    else if (!helps) arrows_.attacks.push_back(attack);
  }
}

void Fronts::countLosses(std::span<const MapEvent* const> blows) {
  std::vector<Id> struck;
  for (const MapEvent* blow : blows)
    for (const Impact& impact : blow->impacts) {
      losses_[impact.target] += impact.menBefore - impact.men;
      Member* member = find({impact.target, impact.isCity});
      if (!member) continue;
      // The story is already settled, so the first impact sets a member back to his strength
      // before the day. Hit for 80 and then 50 out of 500, he ends with men 500 and menAtDusk 370.
      if (addOnce(struck, impact.target)) member->men = member->menAtDusk = impact.menBefore;
      member->menAtDusk -= impact.menBefore - impact.men;
    }
}

// Leaves menAtDusk alone, since its distance from men is what barOf holds back from the losses.
void Fronts::setMen(Fighter fighter, double men) {
  for (Fight& fight : fights_) {
    const auto member = std::ranges::find(fight, fighter, &Member::who);
    if (member == fight.end()) continue;
    member->men = men;
    bars_.redress(fight.front().who.id);
  }
}

// The attacks must go with the fight, or the next findFights would bring it back.
void Fronts::giveUp(Id city) {
  std::erase_if(arrows_.attacks, [&](const Attack& attack) { return attack.target == Fighter{city, true}; });
  std::erase_if(fights_, [&](const Fight& fight) { return fight.front().who == Fighter{city, true}; });
  layOut();
}

// Whoever stands before his target is fighting it.
void Fronts::recallAttacks() {
  for (Army army : story_.armies.where([](Army one) { return isOnMap(one); })) {
    const Combatant target = getTargetInReach(army);
    const Attack attack{{army->ID}, {target.id(), target.isCity}};
    if (target && !groundOf(attack.army).empty() && !groundOf(attack.target).empty()) arrows_.attacks.push_back(attack);
  }
}

void Fronts::refresh() {
  if (std::exchange(isNew_, false)) recallAttacks();
  std::erase_if(arrows_.attacks, [&](const Attack& attack) {
    const Army army = story_.armies[attack.army.id];
    const Combatant target = combatantOf(story_, attack.target);
    if (!army || !isOnMap(army) || army->ArmyType == armyType::camp || !target) return true;
    return target.isCity ? !isAttackEnabled2City(army, target.city)
                         : !isOnMap(target.army) || !isAttackEnabled2Army(army, target.army);
  });
  // Must come before findFights, which discards the old fights and with them who stood beside the
  // fallen.
  for (const Fight& fight : fights_) bequeathLosses(fight);
  findFights();
}

// Those of an army that is no more still count against its side.
void Fronts::bequeathLosses(const Fight& fight) {
  // A bar adds up the losses of present members, so those of a fallen one pass to the first
  // survivor on his side: 300 of his and 120 of the heir's become 420 for the heir. Without a
  // survivor they are dropped.
  const auto lives = [&](const Member& member) { return bool(combatantOf(story_, member.who)); };
  for (const Member& fallen : fight) {
    if (lives(fallen)) continue;
    const auto heir =
        std::ranges::find_if(fight, [&](const Member& one) { return one.defends == fallen.defends && lives(one); });
    const double lost = std::exchange(losses_[fallen.who.id], 0);
    if (heir != fight.end()) losses_[heir->who.id] += lost;
  }
}

// Under the flag that the map shows, which is yesterday's.
Fronts::Member Fronts::enlist(Fighter fighter) const {
  const Marcher* marker = fighter.isCity ? nullptr : armies_.find(fighter.id);
  const double men = combatantOf(story_, fighter).men();
  return {fighter, marker ? marker->party().banner : cities_.shownPlateOf(fighter.id).owner, false, men, men};
}

// The pointer leads into a fight's vector and holds only until that fight grows or the fights are
// rebuilt.
Fronts::Member* Fronts::find(Fighter fighter) {
  for (Fight& fight : fights_)
    if (const auto member = std::ranges::find(fight, fighter, &Member::who); member != fight.end()) return &*member;
  return nullptr;
}

// All who are linked by blows make one fight, and each is on the other side than the one through whom he came into it.
void Fronts::findFights() {
  std::vector<Attack> attacks = arrows_.attacks;
  // Attacks on places come first, so that a fight over a place is begun with it and has it in
  // front, as placeBar expects.
  std::ranges::stable_sort(attacks, std::greater(), [](const Attack& attack) { return attack.target.isCity; });
  fights_.clear();
  for (const Attack& first : attacks) {
    if (find(first.target)) continue;
    Fight& fight = fights_.emplace_back(Fight{enlist(first.target)});
    fight.front().defends = true;
    // The fight grows while it is walked, hence the index. If A attacks city C and B attacks A, C
    // comes first as defender, A joins against C, and B joins against A, which puts him on C's
    // side.
    for (size_t i = 0; i < fight.size(); ++i)
      for (const Attack& attack : attacks) {
        const Fighter foe = attack.army == fight[i].who ? attack.target : attack.army;
        if ((attack.army != fight[i].who && attack.target != fight[i].who) || find(foe)) continue;
        const bool defends = !fight[i].defends;
        fight.emplace_back(enlist(foe)).defends = defends;
      }
  }
}

// ---- how it is shown

void Fronts::layOut() {
  std::vector<MapLayer::Item> bars;
  std::vector<stage::Box> taken = besieged();
  if (!fights_.empty()) std::ranges::copy(armies_.covered(), std::back_inserter(taken));
  // Emptied before the first bar is placed, because placeBar keeps each bar off those already in
  // this list.
  covered_.clear();
  for (const Fight& fight : fights_) {
    const stage::Box bar = covered_.emplace_back(placeBar(fight, taken));
    // The callback holds the first fighter and not the fight, as fights_ may have been rebuilt by
    // the time it is called.
    bars.push_back({fight.front().who.id,
                    bar.middleX(),
                    bar.middleY(),
                    {-bar.w / 2, -bar.h / 2, bar.w, bar.h},
                    [this, first = fight.front().who] { return barOf(first); }});
  }
  bars_.fill(std::move(bars));
  raiseDust();
}

std::vector<stage::Box> Fronts::besieged() const {
  std::vector<Id> cities;
  for (const Attack& attack : arrows_.attacks)
    if (attack.target.isCity) addOnce(cities, attack.target.id);
  // An army with an AttackCity and no MovePath marks its place even when no arrow points there.
  for (Army army : story_.cityArmies.view({}))
    if (army->AttackCity && army->MovePath.empty()) addOnce(cities, army->AttackCity);

  // Dividing by the scale turns dots into map points: at scale 2, the 34 dots of the glacis are 17
  // points.
  const double scale = view_.camera().scale();
  std::vector<stage::Box> all;
  for (Id city : cities) {
    stage::Box area = cities_.areaOf(city);
    if (area.empty()) continue;
    all.push_back(widened(barOver(area), 4 / scale));
    area.h += plateHigh * view_.letterScale() / scale;
    all.push_back(widened(area, glacis / scale));
  }
  return all;
}

// Empty for an army without a marker; pointArrows and recallAttacks then leave its attack out.
stage::Box Fronts::groundOf(Fighter fighter) const {
  if (fighter.isCity) return cities_.areaOf(fighter.id);
  const Marcher* marker = armies_.find(fighter.id);
  if (!marker) return {};
  const stage::Box room = marker->room();
  return {marker->finalStand().x + room.x, marker->finalStand().y + room.y, room.w, room.h};
}

stage::Box Fronts::barOver(const stage::Box& area) const {
  constexpr double roomForNumbers = 26;
  const double unit = view_.letterScale() / view_.camera().scale();
  const P size = art::battle::balanceSize * unit;
  return {area.middleX() - size.x / 2, area.y - size.y - roomForNumbers * unit, size.x, size.y};
}

// Armies keep the spot over a place clear. In the field it takes the nearest spot where it hides nobody.
stage::Box Fronts::placeBar(const Fight& fight, const std::vector<stage::Box>& taken) const {
  constexpr int farthest = 16;
  if (fight.front().who.isCity) return barOver(groundOf(fight.front().who));
  const stage::Box first = barOver(groundOf(fight[0].who).joined(groundOf(fight.back().who)));
  // After the first spot come half a bar up, half a bar down, a whole one up, a whole one down,
  // and so on to eight bar heights either way. If none is free, the first spot is used after all.
  for (int step = 0; step <= 2 * farthest; ++step) {
    stage::Box bar = first;
    bar.y += (step % 2 ? -(step + 1) : step) * first.h / 4;
    const auto hides = [&](const stage::Box& box) { return !box.cut(bar).empty(); };
    if (std::ranges::none_of(taken, hides) && std::ranges::none_of(covered_, hides)) return bar;
  }
  return first;
}

// Each side is shown under the flag of its first member, and where it stands: on the left or on the right.
Artwork Fronts::barOf(Fighter first) const {
  const auto fight = std::ranges::find(fights_, first, [](const Fight& one) { return one.front().who; });
  if (fight == fights_.end()) return {};
  art::battle::Balance::Side sides[2];
  double east[2] = {};
  for (const bool defends : {false, true}) {
    const Fight members = filtered(*fight, [&](const Member& member) { return member.defends == defends; });
    if (members.empty()) return {};
    const double men = sumOf(members, [](const Member& member) { return member.men; });
    // The day's losses are in losses_ from the start, so those not yet seen are taken off. With
    // 130 lost, men at 420 and menAtDusk at 370, the bar says 80.
    const double losses = sumOf(members, [&](const Member& member) {
      const auto lost = losses_.find(member.who.id);
      return (lost == losses_.end() ? 0 : lost->second) - (member.men - member.menAtDusk);
    });
    sides[defends] = {members.front().flag, men, doNumber(men), countsLosses_ ? doNumber(std::max(0., losses)) : ""};
    east[defends] = meanOf(members, [&](const Member& member) { return groundOf(member.who).middleX(); });
  }
  // Index 1 holds the defenders. They go left only if they stand further west on average; when
  // level, the attackers do.
  const bool defendersLeft = east[1] < east[0];
  return balanceArtwork({sides[defendersLeft], sides[!defendersLeft]}, view_.letterScale(), view_.camera().scale());
}

void Fronts::raiseDust() {
  stage::Clock& clock = view_.stage()->clock;
  // Dust that is still wanted moves back into dust_ with the opacity it has. What stays in
  // settling belongs to fights that are over and fades out.
  auto settling = std::exchange(dust_, {});
  for (const Fight& fight : fights_) {
    stage::Box field = groundOf(fight.front().who);
    for (const Member& member : fight) field = field.joined(groundOf(member.who));
    std::shared_ptr<Sprite>& dust = dust_[fight.front().who.id];
    // Leaves a null behind, which the last loop skips.
    dust = std::exchange(settling[fight.front().who.id], nullptr);
    if (!dust) {
      dust = std::make_shared<Sprite>(view_.album());
      dustFloor_.add(dust).alpha = 0;
      clock.tween(*dust, &stage::Node::alpha, 1, dustSeconds, stage::Ease::linear);
    }
    dust->x = field.middleX();
    dust->y = field.middleY();
    dust->show(dustArtwork(P{field.w, field.h} * 1.45, view_.camera().scale()));
  }
  for (const auto& entry : settling)
    if (Sprite* dust = entry.second.get())
      clock.tween(*dust, &stage::Node::alpha, 0, dustSeconds, stage::Ease::linear, [dust] { dust->remove(); });
}
