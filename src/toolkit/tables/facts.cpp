/*
 * Lays out groups of facts as a grid inside a scroll. putFacts empties the scroll and hands a
 * running top from group to group; putGroup draws heading, grid and prose from there and returns
 * its bottom, and the next group starts a gap below. putFact draws one box of the grid. The scroll
 * bar is refreshed last, when the content has been laid out.
 */
#include "toolkit/tables/facts.hpp"

#include "stage/theme.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

Fact::Fact(std::string label, TableCell value, std::function<void()> open)
    : label(std::move(label)), value(std::move(value)), open(std::move(open)) {}
Fact::Fact(std::string label, std::string value, std::function<void()> open)
    : Fact(std::move(label), TableCell{.text = std::move(value)}, std::move(open)) {}
Fact::Fact(std::string label, double value, std::function<void()> open)
    : Fact(std::move(label), figureText(value), std::move(open)) {}

namespace {

constexpr double rowHeight = 56, headingHeight = 60, gap = 24, groupGap = 24, usualWidth = 380, barWidth = 24;

void putFact(const Put& on, const Box& box, const Fact& fact) {
  constexpr double arrow = 22, emblem = 62, inset = 16;
  on.rect({box.x, box.y + 2, box.w, box.h - 4}, theme::gaugeGround, .05);  // holds label and value together
  if (fact.open) {
    Button& button = on.button(box, "figure", "", fact.open);
    button.icon = std::make_shared<Icon>("next", arrow, 0);
    button.add(button.icon, box.w - arrow - 8, (box.h - arrow) / 2);
  }
  const double labelWidth =
      on.text({box.x + inset, box.y, box.w / 2, box.h}, fact.label, {.font = "label"}).textWidth();
  // The arrow starts 30 before the right edge and the value ends 36 before it, which leaves 6
  // between them.
  const double end = box.x + box.w - (fact.open ? arrow + 14 : inset);
  double room = end - box.x - std::min(labelWidth, box.w / 2) - 2 * inset;
  const TableCell& value = fact.value;
  if (value.flag || !value.picture.empty() || !value.sign.empty()) {  // it stands beside its words
    stage::Text words(room, box.h);
    words.set(value.text, true);
    // Less room moves the left edge of the cell to the right, so an emblem stays next to short
    // words.
    room = std::min(room, words.textWidth() + emblem);
  }
  putCell(on, {end - room, box.y, room, box.h}, value, {.font = "value"});
}

// Gives where it ends.
double putGroup(const Put& on, double top, double width, const FactGroup& group) {
  if (!group.heading.empty()) {
    on.skin({0, top, width, 48}, "section");
    on.text({28, top, width - 28, 44}, group.heading, {.font = "section"});
    top += headingHeight;
  }
  // Without a fixed number, as many columns as fit at the usual width: 1188 gives 1212 / 404 = 3,
  // 1187 gives 2. At least one, as the count is divided by below.
  const int columns = group.columns > 0 ? group.columns : std::max(1, int((width + gap) / (usualWidth + gap)));
  const double cell = (width + gap) / columns - gap;
  const int count = int(group.facts.size());
  for (int i = 0; i < count; ++i)
    putFact(on, {i % columns * (cell + gap), top + i / columns * rowHeight, cell, rowHeight}, group.facts[i]);
  // Rounded up to full rows: 5 facts in 2 columns take (5 + 1) / 2 = 3 rows, 168 high.
  top += (count + columns - 1) / columns * rowHeight;
  if (group.prose.empty()) return top;
  stage::Text& prose = on.text({6, top + 8, width - 12, 0}, "", {.font = "prose"});
  prose.set(group.prose, true);
  // The prose was made with height 0, so it has to grow before its bottom is returned.
  prose.grow();
  return prose.y + prose.h;
}

}  // namespace

void putFacts(EasingAction& scroll, const std::vector<FactGroup>& groups) {
  scroll.content().removeAll();
  double top = 0;
  for (const FactGroup& group : groups)
    if (!group.facts.empty() || !group.prose.empty())
      top = putGroup(Put(scroll.content()), top, scroll.w - barWidth, group) + groupGap;
  scroll.refreshScrollBar();
}
