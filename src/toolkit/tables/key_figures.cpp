/*
 * Draws large figures side by side over a holder. putKeyFigures divides the width into equal steps
 * and finds one letter size for all the numbers, then gives each figure a node of its own, in
 * which putFigure places sign, label, number, unit and change.
 */
#include "toolkit/tables/key_figures.hpp"

#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "toolkit/tables/column.hpp"

using namespace stage;

namespace {

// One size for all of them, in which the longest number fits.
double sizeOfNumbers(const std::vector<KeyFigure>& figures, double width) {
  const TextLook great = theme::text("great");
  // Starting from the width keeps the ratio at 1 or below, so short numbers are not enlarged. If
  // the longest is 400 wide and 300 is free, size 60 becomes 45.
  double longest = width;
  for (const KeyFigure& figure : figures)
    longest = std::max(longest, stage::Text(0, 0, great, figureText(figure.value)).textWidth());
  return std::floor(great.size * width / longest);
}

void putFigure(const Put& on, double width, double size, const KeyFigure& figure) {
  on.icon(0, 4, 34, figure.warns ? "warning" : figure.sign, figure.warns ? theme::warning : 0);
  on.text({46, 0, width - 46, 42}, figure.label, {.font = "label"});
  const Lettering great{.font = "great", .colour = figure.warns ? theme::warning : 0, .size = size};
  const double end = std::min(width, on.text({0, 42, width, 76}, figureText(figure.value), great).textWidth());
  on.text({end + 8, 66, 60, 44}, figure.unit, {.font = "note"});
  if (figure.change == 0) return;
  const unsigned colour = figure.change > 0 ? theme::friendly : theme::foe;
  // Written without its sign, since the colour and the icon to its left tell the direction.
  stage::Text& change = on.text({width - 150, 0, 150, 42}, figureText(std::abs(figure.change)), {"note", 'r', colour});
  on.icon(width - change.textWidth() - 34, 8, 26, figure.change > 0 ? "good" : "bad", colour);
}

}  // namespace

void putKeyFigures(Holder& holder, const std::vector<KeyFigure>& figures) {
  constexpr double gap = 48;
  holder.removeAll();
  // The last figure needs no gap after it: four figures over 1152 give (1152 + 48) / 4 = 300 a
  // step, 252 of it for the figure.
  const double step = (holder.w + gap) / static_cast<double>(figures.size());
  const double size = sizeOfNumbers(figures, step - gap);
  double x = 0;
  for (const KeyFigure& figure : figures) {
    if (x > 0) Put(holder).skin({x - gap / 2, 10, 2, 100}, "line.up");
    putFigure(Put(holder.add(std::make_shared<Node>(), x, 0)), step - gap, size, figure);
    x += step;
  }
}
