#include "screens/map/battle/attack_arrows.hpp"

#include "screens/map/markers/marcher.hpp"
#include "stage/painter.hpp"
#include "stage/stage.hpp"

using art::P;

namespace {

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

std::optional<P> middleOf(Fighter fighter, const ArmyMarkers& armies, const CityMarkers& cities) {
  const stage::Box area = fighter.isCity ? cities.areaOf(fighter.id) : armies.areaOf(fighter.id);
  return area.empty() ? std::nullopt : std::optional(P{area.middleX(), area.y + area.h * .6});
}

void AttackArrows::paint(stage::Painter& painter, const stage::View& view) {
  constexpr unsigned pale = 0xFFF3D6;
  const double scale = view_.camera().scale(), size = sizeOfThings(scale) / scale;
  for (const Attack& attack : attacks) {
    const Marcher* attacker = armies_.find(attack.army.id);
    if (!attacker || !view_.near().has(attacker->x, attacker->y) || stage()->clock.now() < attack.since) continue;
    const auto from = middleOf(attack.army, armies_, cities_), to = middleOf(attack.target, armies_, cities_);
    if (!from || !to) continue;
    const P way = unit(*to - *from);
    const double gap = std::min((attack.target.isCity ? 52 : 34) * size, length(*to - *from) * .3);
    const auto outline = [&](cairo_t* pen) { traceArrow(pen, *from + way * (gap * .6), *to - way * gap, 9 * size); };
    painter.shape(outline, hexOf(attacker->party().banner.colour), 0, view.faded(.8 * attacker->alpha));
    painter.shape(outline, pale, 1.4 * size, view.faded(.9 * attacker->alpha));
  }
}
