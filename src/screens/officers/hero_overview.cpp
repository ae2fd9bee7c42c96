/*
 * Draws three blocks of an officer's first page into holders that the caller supplies: attributes
 * with gauge and experience, aptitudes as cards, and the arts at the head of his list. Positions
 * are worked out from a running index, and the functions share no changing state. Since each
 * clears its holder first, it can be called again for another officer.
 */
#include "screens/officers/hero_overview.hpp"

#include <fmt/format.h>

#include "base/number_text.hpp"
#include "realm/world/officer/aptitudes.hpp"
#include "realm/world/officer/attributes.hpp"
#include "screens/officers/hero_pages.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "toolkit/tables/officer_columns.hpp"

using namespace stage;

namespace {

// In the order of indexOf(attribute). A change there must be followed here, or experience lands
// under the wrong attribute.
constexpr Count HeroRow::*experiences[] = {&HeroRow::ControlExperience, &HeroRow::PowerExperience,
                                           &HeroRow::IntelligenceExperience, &HeroRow::KnowledgeExperience};

}  // namespace

void putAttributes(Holder& holder, Hero hero) {
  constexpr double width = 294, step = 327, fullGauge = 120;
  holder.removeAll();
  const Put on(holder);
  for (Attribute attribute : allAttributes) {
    const double x = indexOf(attribute) * step;
    const Column<Hero> column = heroColumn::attribute(attribute);
    const TableCell value = column.cell(hero);
    // Rounded down, so that a point not yet complete does not show: 99.7 is written as 99.
    const double experience = std::floor((*hero).*experiences[indexOf(attribute)]);
    on.text({x, 20, 90, 56}, column.head.label, {.font = "label", .size = 32});
    on.text({x + 90, -4, width - 90, 84}, value.text, {"great", 'r', value.colour, 68});
    // A value of 120 fills the gauge: 90 gives .75, and anything above 120 is held at 1.
    on.gauge({x, 84, width, 6}, std::min(1., getAttribute(hero, attribute) / fullGauge));
    on.text({x, 94, width, 40}, fmt::format("经验 {} / {}", experience, UPDATE_PROPERTY), {.font = "note"});
  }
}

void putAptitudes(Holder& holder, Hero hero) {
  constexpr int columns = 4;
  constexpr double across = 154, down = 100, side = 78, untrained = .4;
  holder.removeAll();
  double best = 0;
  // Found in a pass of its own, since the colour of each card depends on the best of them all.
  for (const Aptitude& aptitude : allAptitudes) best = std::max<double>(best, (*hero).*aptitude.value);
  int place = 0;
  for (const Aptitude& aptitude : allAptitudes) {
    const double value = (*hero).*aptitude.value;
    // Place 5 falls in column 1 of row 1: 154 across and 100 down.
    Node& card = holder.add(std::make_shared<Node>(), place % columns * across, place / columns * down);
    const Put on(card);
    on.picture({0, 0, side, side}, aptitude.picture).alpha = value > 0 ? 1 : untrained;
    on.text({side + 6, 2, 60, 36}, aptitude.name, {.font = "note"});
    // Zero is tested first, so an officer without any aptitude has no best one. Equal highest
    // values are all marked.
    const unsigned colour = value <= 0 ? theme::off : value == best ? theme::own : theme::pale;
    on.text({side + 6, 38, 60, 44}, numberText(value), {.font = "great", .colour = colour, .size = 34});
    ++place;
  }
}

void putArts(Holder& holder, Hero hero, std::function<void()> showAll) {
  constexpr int places = 8;
  constexpr double width = 293, across = 317, height = 50;
  holder.removeAll();
  const Put on(holder);
  const std::vector<Art> arts = getArts(hero);
  const int count = int(arts.size());
  // Up to 8 arts fill the 8 places. With 11, the first 7 are shown and the last place is left for
  // a button that tells of the other 4.
  const int shown = count > places ? places - 1 : count;
  for (int i = 0; i < shown; ++i) {
    const double x = i % 2 * across, y = i / 2 * height;
    on.skin({x, y, width, height}, "row");
    on.icon(x + 6, y + 11, 28, arts[i].sign);
    on.text({x + 46, y, 160, height}, arts[i].name);
    on.text({x + 206, y, 79, height}, arts[i].grade, {.font = "note", .align = 'r'});
  }
  if (count == 0) on.text({6, 0, holder.w, height}, "尚未习得任何技能", {.font = "label"});
  // Here 7 arts are shown, so the button stands in the right column at 7 / 2 * 50 = 150, which is
  // the fourth row.
  if (count > shown)
    on.button({across, shown / 2 * height, width, height}, "quiet", fmt::format("另有{}项", count - shown),
              std::move(showAll));
}
