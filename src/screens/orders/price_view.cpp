/*
 * Lays out what an order is expected to bring and what it costs, on a panel that ends up as high
 * as its contents. Each part draws itself into a width it is given and returns the height it took,
 * and putReckoning() stacks the parts by those heights. Inside a part, Flow hands out the places,
 * from widths measured before anything is drawn. A height of 0 means that a part had nothing to
 * show.
 */
#include "screens/orders/price_view.hpp"

#include <fmt/format.h>

#include "base/number_text.hpp"
#include "realm/faction/resources.hpp"
#include "realm/goods/speciality.hpp"
#include "screens/tables/table_view.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"

using namespace stage;

namespace {

constexpr double lineHeight = 56;

// The text is set on a node that is never shown, in a box wide enough to keep it on one line, and
// its width read back. The 8 on top are slack.
double widthOf(const std::string& rich, const Lettering& lettering) {
  constexpr double ample = 4000;
  Node unseen;
  return Put(unseen).text({0, 0, ample, lineHeight}, type::plain(rich), lettering).textWidth() + 8;
}

/// Hands out places from left to right, and line by line.
struct Flow {
  double width, height, gap;
  double x = 0, y = 0;

  // A wish wider than the whole line is cut to it, so an item on a fresh line never causes another
  // break. With a width of 400 and a gap of 36, a first item of 200 leaves x at 236; one of 180
  // would end at 416 and so starts the next line.
  Box next(double wanted) {
    const double wide = std::min(width, wanted);
    if (x + wide > width) {
      x = 0;
      y += height;
    }
    return {std::exchange(x, x + wide + gap), y, wide, height};
  }
  // The gap is added behind each place, so x is above 0 once one has been handed out; at 0 nothing
  // was placed.
  double end() const { return x > 0 ? y + height : 0; }
};

std::vector<TableCell> itemsOf(const Price& price, Influence payer) {
  std::vector<TableCell> items;
  // The item is taken as a copy, so that it can be marked when the payer lacks the means: an
  // amount of 500 with 300 owned is marked, one of 300 is not. Amounts of 0 are left out.
  const auto cost = [&](TableCell item, double amount, double owned) {
    if (amount > owned) {
      item.text += "（不足）";
      item.colour = theme::foe;
    }
    if (amount > 0) items.push_back(item);
  };
  cost({.text = doNumber(price.money, "两"), .sign = "money"}, price.money, payer->Money);
  cost({.text = doNumber(price.food, "石"), .sign = "food"}, price.food, payer->Food);
  for (const auto& [good, count] : price.goods)
    cost({.text = good.text() + " " + doNumber(count), .picture = getSpeciality(payer.story(), good)->IconPath}, count,
         getInfluenceResource2Name(payer, good));
  if (price.days > 0) items.push_back({.text = fmt::format("{}天", price.days), .sign = "turn"});
  // The list is never empty, so the price takes at least one line.
  if (items.empty()) items.push_back({.text = "无需花费", .colour = theme::muted});
  return items;
}

// An atBest below then is ignored. Now 50, then 60 and at best 80 reads 50 → 60～80 in the friendly
// colour; then 40 and at best 50 reads 50 → 40～50 as a warning, since even the best gains nothing.
std::string figuresOf(const Prospect& figure) {
  const double best = std::max(figure.then, figure.atBest);
  if (figure.then == figure.now && best == figure.now) return figureText(figure.now);
  const std::string range = figureText(figure.then) + (best > figure.then ? "～" + figureText(best) : "");
  return coloured(figureText(figure.now) + " → ", theme::muted) +
         coloured(range, best > figure.now ? theme::friendly : theme::warning);
}

}  // namespace

double putPrice(const Put& on, double width, const Price& price, Influence payer) {
  constexpr double signRoom = 42, pictureRoom = 66;
  const Lettering lettering{.font = "name", .size = 32};
  Flow flow{width, lineHeight, 36};
  for (const TableCell& item : itemsOf(price, payer))
    putCell(on, flow.next(widthOf(item.text, lettering) + (item.picture.empty() ? signRoom : pictureRoom)), item,
            lettering);
  return flow.end();
}

// From four figures on they are set smaller and each takes at least a quarter of the width, which
// lines them up in columns. At a width of 800 the least is 180 and the gap 20, so four end at 780
// and the fifth starts a new line.
double putProspects(const Put& on, double width, const Price& price) {
  constexpr std::size_t mostLarge = 3;
  constexpr double labelHeight = 36;
  const bool isLarge = price.prospects.size() <= mostLarge;
  const Lettering great{.font = "great", .size = isLarge ? 40. : 30.};
  const Lettering label{.font = "note"};
  Flow flow{width, isLarge ? 92. : 80., isLarge ? 44. : 20.};
  for (const Prospect& figure : price.prospects) {
    const std::string figures = figuresOf(figure);
    const double least = isLarge ? 0 : width / 4 - flow.gap;
    const Box box = flow.next(std::max({least, widthOf(figures, great), widthOf(figure.what, label)}));
    on.text({box.x, box.y + 4, box.w, labelHeight}, figure.what, label);
    on.text({box.x, box.y + labelHeight, box.w, box.h - labelHeight}, "", great).set(figures, true);
  }
  if (price.gain.empty()) return flow.end();
  constexpr double air = 8;
  // The height is 0 until grow() fits it to the wrapped words, so it can be read only after that.
  stage::Text& words = on.text({0, flow.end() + air, width, 0}, "", {.font = "prose", .colour = theme::friendly});
  words.set(price.gain, true);
  words.grow();
  return flow.end() + std::max(lineHeight, words.h + air);
}

double putReckoning(const Put& on, double width, const Price& price, Influence payer) {
  constexpr double air = 14, labelLeft = 24, left = 170;
  // The panel goes in first, so that it lies under its contents, and gets its height last, when
  // that is known.
  Skin& panel = on.skin({0, 0, width, 0}, "inset");
  double y = air;
  const auto line = [&](const char* label, const std::function<double(const Put&, double)>& put) {
    // The part is drawn before its label, because the label is left out if the part took no
    // height.
    const double height = put(Put(on.on.add(std::make_shared<Node>(), left, y)), width - left - labelLeft);
    if (height > 0) on.text({labelLeft, y, left - labelLeft, height}, label, {.font = "section"});
    y += height;
  };
  line("预计", [&](const Put& part, double room) { return putProspects(part, room, price); });
  // y has moved only if there were prospects; without them no dividing line is drawn.
  if (y > air) {
    on.rect({labelLeft, y + air / 2, width - 2 * labelLeft, 1}, theme::line, .25);
    y += air;
  }
  line("所需", [&](const Put& part, double room) { return putPrice(part, room, price, payer); });
  return panel.h = y + air;
}
