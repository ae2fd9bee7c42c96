#include "screens/map/battle/fronts.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/army/army.hpp"
#include "realm/army/reach.hpp"
#include "realm/battle/combatant.hpp"
#include "realm/diplomacy/relations.hpp"
#include "screens/map/battle/battle_artworks.hpp"
#include "screens/map/markers/marcher.hpp"
#include "stage/painter.hpp"
#include "stage/stage.hpp"
#include "store/map_event.hpp"
#include "store/story.hpp"

using art::P;

namespace {

constexpr double plateHigh = 36;
constexpr double glacis = 34;  // dots around a place under attack in which only arrows lie

stage::Box widened(const stage::Box& box, double by) {
  return {box.x - by, box.y - by, box.w + 2 * by, box.h + 2 * by};
}

bool isSame(const Combatant& one, const Combatant& other) { return one.army == other.army && one.city == other.city; }

// A swallow tail, a waist and a barbed head. It bends to its right, so that two who attack each other do not overlap.
void traceArrow(cairo_t* pen, P from, P to, double width) {
  const double reach = length(to - from), head = std::min(width * 2.4, reach * .5);
  const P ahead = unit(to - from), side = across(ahead), bend = between(from, to, .5) + side * (reach * .1);
  const P end = unit(to - bend), neck = to - end * head, barb = across(end);
  const auto line = [&](P point) { cairo_line_to(pen, point.x, point.y); };
  const auto sweep = [&](P through, P point) {
    cairo_curve_to(pen, through.x, through.y, through.x, through.y, point.x, point.y);
  };
  line(from + ahead * width);
  line(from + side * width);
  sweep(bend + side * (width * .5), neck + barb * (width * .42));
  line(neck + barb * (width * 1.25) - end * (head * .25));
  line(to);
  line(neck - barb * (width * 1.25) - end * (head * .25));
  line(neck - barb * (width * .42));
  sweep(bend - side * (width * .5), from - side * width);
  cairo_close_path(pen);
}

}  // namespace

class Fronts::Arrows : public stage::Node {
 public:
  explicit Arrows(const Fronts& fronts) : fronts_(fronts) {}

  stage::Box own() const override { return fronts_.attacks_.empty() ? stage::Box{} : fronts_.view_.near(); }

  void paint(stage::Painter& painter, const stage::View& view) override {
    const double scale = fronts_.view_.camera().scale(), size = sizeOfThings(scale) / scale;
    for (const Attack& attack : fronts_.attacks_) {
      const auto from = fronts_.middleOf(attack.army, false);
      if (!from || !own().has(from->x, from->y) || stage()->clock.now() < attack.since) continue;
      const auto to = fronts_.middleOf(attack.target, attack.isCity);
      if (!to) continue;
      const P way = unit(*to - *from);
      const double apart = length(*to - *from), gap = std::min((attack.isCity ? 52 : 34) * size, apart * .3);
      const auto outline = [&](cairo_t* pen) { traceArrow(pen, *from + way * (gap * .6), *to - way * gap, 9 * size); };
      painter.shape(outline, attack.colour, 0, view.faded(.8));
      painter.shape(outline, 0xFFF3D6, 1.4 * size, view.faded(.9));
    }
  }

 private:
  const Fronts& fronts_;
};

Fronts::Fronts(MapView& view, const StoryInfo& story, Battleground ground, const ArmyMarkers& armies,
               const CityMarkers& cities)
    : view_(view), story_(story), armies_(armies), cities_(cities), dust_(ground.dust), bars_(view.addLayer()) {
  ground.arrows.make<Arrows>(*this);
}

void Fronts::note(std::span<const MapEvent* const> blows, double delay) {
  const std::vector<Attack> yesterday = std::exchange(attacks_, {});
  for (const MapEvent* blow : blows) {
    for (const Impact& impact : blow->impacts)
      losses_[impact.isCity][impact.target] += std::max(0., impact.menBefore - impact.men);
    const Marcher* attacker = blow->isAnswer ? nullptr : armies_.find(blow->who);
    if (!attacker) continue;
    const auto before = std::ranges::find(yesterday, blow->who, &Attack::army);
    const Impact& first = blow->impacts.front();
    const bool goesOn =
        before != yesterday.end() && (first.outcome == Impact::helped || before->target == first.target);
    if (goesOn) attacks_.push_back(*before);
    else if (first.outcome != Impact::helped)
      attacks_.push_back({blow->who, first.target, first.isCity, hexOf(attacker->party().banner.colour),
                          view_.stage()->clock.now() + delay});
  }
}

void Fronts::refresh() {
  std::erase_if(attacks_, [&](const Attack& attack) {
    const Army army = story_.armies[attack.army];
    const Combatant target = targetOf(attack);
    if (!army || !isOnMap(army) || !target) return true;
    return target.isCity ? !isAttackEnabled2City(army, target.city) : !isOnMap(target.army);
  });
  std::vector<MapLayer::Item> dust, bars;
  covered_.clear();
  for (const Fight& fight : findFights()) {
    dust.push_back(dustOf(fight));
    covered_.push_back(bars.emplace_back(barOf(fight)).area());
  }
  dust_.fill(std::move(dust));
  bars_.fill(std::move(bars));
}

std::vector<stage::Box> Fronts::besieged() const {
  std::vector<Id> cities;
  for (const Attack& attack : attacks_)
    if (attack.isCity) addOnce(cities, attack.target);
  for (Army army : story_.cityArmies.view({}))
    if (army->AttackCity && army->MovePath.empty()) addOnce(cities, army->AttackCity);

  const double scale = view_.camera().scale();
  std::vector<stage::Box> all;
  for (Id city : cities) {
    stage::Box area = cities_.areaOf(city);
    if (area.empty()) continue;
    area.h += plateHigh * view_.letterScale() / scale;
    all.push_back(widened(area, glacis / scale));
  }
  return all;
}

std::optional<P> Fronts::middleOf(Id id, bool isCity) const {
  const stage::Box area = isCity ? cities_.areaOf(id) : armies_.areaOf(id);
  return area.empty() ? std::nullopt : std::optional(P{area.middleX(), area.y + area.h * .6});
}

Combatant Fronts::targetOf(const Attack& attack) const {
  if (attack.isCity) return story_.cities[attack.target];
  return story_.armies[attack.target];
}

// All who are linked by blows make one fight. A place comes first in its own.
std::vector<Fronts::Fight> Fronts::findFights() const {
  std::vector<Fight> fights;
  const auto fightOf = [&](const Combatant& one) {
    for (size_t i = 0; i < fights.size(); ++i)
      if (std::ranges::any_of(fights[i], [&](const Combatant& other) { return isSame(one, other); })) return i;
    fights.push_back({one});
    return fights.size() - 1;
  };
  for (const Attack& attack : attacks_) {
    const size_t target = fightOf(targetOf(attack)), attacker = fightOf(story_.armies[attack.army]);
    if (target == attacker) continue;
    fights[target].insert(fights[target].end(), fights[attacker].begin(), fights[attacker].end());
    fights.erase(fights.begin() + long(attacker));
  }
  for (Fight& fight : fights) std::ranges::stable_sort(fight, std::greater(), &Combatant::isCity);
  return fights;
}

stage::Box Fronts::groundOf(const Combatant& one) const {
  const Marcher* marker = one.isCity ? nullptr : armies_.find(one.id());
  if (!marker) return cities_.areaOf(one.id());
  const stage::Box room = marker->room();
  return {marker->finalStand().x + room.x, marker->finalStand().y + room.y, room.w, room.h};
}

// Over the place, or over the middle of the field; as low as it can be without hiding anybody.
stage::Box Fronts::placeBar(const Fight& fight) const {
  const double unit = view_.letterScale() / view_.camera().scale();
  const P size = art::battle::balanceSize * unit;
  std::vector<stage::Box> taken = covered_;
  for (const Combatant& one : fight) taken.push_back(groundOf(one));
  const stage::Box middle = fight[0].isCity ? groundOf(fight[0]) : groundOf(fight[0]).joined(groundOf(fight[1]));
  stage::Box bar{middle.middleX() - size.x / 2, middle.y - size.y - 14 * unit, size.x, size.y};
  while (std::ranges::any_of(taken, [&](const stage::Box& box) { return !box.cut(bar).empty(); })) bar.y -= size.y / 4;
  return bar;
}

MapLayer::Item Fronts::dustOf(const Fight& fight) const {
  stage::Box field = groundOf(fight.front());
  for (const Combatant& one : fight) field = field.joined(groundOf(one));
  return layerItem(fight.front().id(), field.middleX(), field.middleY(),
                   dustArtwork(P{field.w, field.h} * 1.45, view_.camera().scale()));
}

MapLayer::Item Fronts::barOf(const Fight& fight) const {
  struct Camp {
    Influence foremost;
    double most = -1, men = 0, losses = 0, x = 0, count = 0;
    art::battle::Balance::Side side() const { return {flagOf(foremost), men, doNumber(men), doNumber(losses)}; }
  } camps[2];
  const Combatant& anchor = fight.front();
  for (const Combatant& one : fight) {
    const bool defends =
        isSame(one, anchor) || (one.faction() && isLeague2Influence(one.faction(), anchor.factionID()));
    Camp& camp = camps[defends];
    if (std::exchange(camp.most, std::max(camp.most, one.men())) < one.men()) camp.foremost = one.faction();
    camp.men += one.men();
    if (const auto lost = losses_[one.isCity].find(one.id()); lost != losses_[one.isCity].end())
      camp.losses += lost->second;
    camp.x += (one.point().x - camp.x) / ++camp.count;
  }
  if (camps[1].x < camps[0].x) std::swap(camps[0], camps[1]);
  const stage::Box bar = placeBar(fight);
  return layerItem(anchor.id(), bar.middleX(), bar.middleY(),
                   balanceArtwork({camps[0].side(), camps[1].side()}, view_.letterScale(), view_.camera().scale()));
}
