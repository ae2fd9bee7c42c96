/*
 * Lays out what an order brings and costs, and returns the height taken so that the caller can
 * stack the parts. Figures and costs are turned into text, measured with widthOf and given boxes
 * by a Flow, which wraps them into lines. putReckoning sets the prospects above the price on one
 * panel, whose height is known only when both are in place.
 */
#include "toolkit/orders/price_view.hpp"

#include <fmt/format.h>

#include "base/number_text.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/speciality.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "toolkit/officers/manners.hpp"
#include "toolkit/orders/makers.hpp"
#include "toolkit/tables/table_view.hpp"

using namespace stage;

namespace {

constexpr double lineHeight = 56;

// Sets the words on a node that belongs to no view, in a box far wider than they are likely to
// need, so that the width is that of a single line. The 8 is slack.
double widthOf(const std::string& rich, const Lettering& lettering) {
  constexpr double ample = 4000;
  Node unseen;
  return Put(unseen).text({0, 0, ample, lineHeight}, type::plain(rich), lettering).textWidth() + 8;
}

// Hands out places from left to right, and line by line.
struct Flow {
  double width, height, gap;
  double x = 0, y = 0;

  // Width 300, gap 36, items of 150 and 120: the first leaves x at 186, and 186 + 120 passes 300,
  // so the second starts the next line. An item wider than the line is cut to the width, so it
  // cannot wrap again and leave an empty line.
  Box next(double wanted) {
    const double wide = std::min(width, wanted);
    if (x + wide > width) {
      x = 0;
      y += height;
    }
    return {std::exchange(x, x + wide + gap), y, wide, height};
  }
  // The gap keeps x above 0 once a box has been handed out, so 0 here means that nothing was
  // placed.
  double end() const { return x > 0 ? y + height : 0; }
};

std::vector<TableCell> itemsOf(const Price& price, Influence payer) {
  std::vector<TableCell> items;
  // Takes the item by value, so it can mark a shortage on its own copy. Owning exactly the amount
  // is enough, and an amount of 0 is not listed.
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
  // Shown as worded, without a check against what the payer owns.
  if (!price.later.empty()) items.push_back({.text = price.later, .sign = "money"});
  if (price.days > 0) items.push_back({.text = fmt::format("{}天", price.days), .sign = "turn"});
  if (items.empty()) items.push_back({.text = "无需花费", .colour = theme::muted});
  return items;
}

// 0 stands for no colour of its own.
unsigned colourOf(Outlook outlook) {
  return outlook == Outlook::good ? theme::friendly : outlook == Outlook::poor ? theme::warning : 0;
}

// A chance of a rise is enough for the friendly colour: from 50 to 48, at best 55, still gets it.
unsigned colourOf(const Prospect& figure) {
  return std::max(figure.then, figure.atBest) > figure.now ? theme::friendly : theme::warning;
}

// The best only counts when it lies above the present figure.
bool staysPut(const Prospect& figure) { return figure.then == figure.now && figure.atBest <= figure.now; }

// "433 → 447～450"
std::string courseOf(const Prospect& figure) {
  if (staysPut(figure)) return figureText(figure.now);
  const std::string best = figure.atBest > figure.then ? "～" + figureText(figure.atBest) : "";
  return coloured(figureText(figure.now) + " → ", theme::muted) +
         coloured(figureText(figure.then) + best, colourOf(figure));
}

// "+14～17"
std::string changeOf(const Prospect& figure) {
  if (staysPut(figure)) return coloured("不变", theme::muted);
  const std::string best = figure.atBest > figure.then ? "～" + figureText(figure.atBest - figure.now) : "";
  // For 433, then 447, at best 450: 447 - 433 gives +14 and 450 - 433 the 17 after the wave. The
  // sign is written by hand, so the figure itself goes in without one.
  const double change = figure.then - figure.now;
  return coloured((change < 0 ? "－" : "+") + figureText(std::abs(change)) + best, colourOf(figure));
}

// The figures that it moves, then its words. 0 when it promises nothing.
double putProspects(const Put& on, double width, const Price& price) {
  constexpr double labelHeight = 36, height = 92, gap = 36;
  const Lettering great{.font = "great", .size = 38};
  const Lettering label{.font = "note"};
  // Where the whole courses do not fit into one line, the present figures join the labels.
  const auto room = [&](const Prospect& one) {
    return std::max(widthOf(courseOf(one), great), widthOf(one.what, label));
  };
  const auto count = double(price.prospects.size());
  // Three courses of 190 with two gaps of 36 need 642, so at a width of 600 the brief form is
  // used.
  const bool isBrief = sumOf(price.prospects, room) + gap * (count - 1) > width;
  // Up to five figures share one line, more go four to a line. Three at a width of 600 get 636 / 3
  // - 36 = 176 each, which with the gaps fills exactly 600. Rounding down keeps the last one from
  // wrapping, and the max avoids dividing by 0.
  const double column = std::floor((width + gap) / (count > 5 ? 4 : std::max(1., count))) - gap;
  Flow flow{width, height, gap};
  for (const Prospect& figure : price.prospects) {
    const Box box = flow.next(isBrief ? column : room(figure));
    on.text({box.x, box.y + 4, box.w, labelHeight}, figure.what + (isBrief ? " " + figureText(figure.now) : ""), label);
    on.text({box.x, box.y + labelHeight, box.w, box.h - labelHeight}, "", great)
        .set(isBrief ? changeOf(figure) : courseOf(figure), true);
  }
  if (price.gain.empty()) return flow.end();
  // Starts with no height; grow fits it to the words, so words.h may be read only after that.
  constexpr double air = 8;
  stage::Text& words =
      on.text({0, flow.end() + air, width, 0}, "", {.font = "prose", .colour = colourOf(price.outlook)});
  words.set(saidToPlayer(price.gain), true);
  words.grow();
  return flow.end() + std::max(lineHeight, words.h + air);
}

}  // namespace

std::string coloured(const std::string& words, Outlook outlook) {
  const unsigned colour = colourOf(outlook);
  return colour ? coloured(words, colour) : words;
}

// Each cell gets the width of its text plus room for its sign or its larger picture. Where goods
// are lacking, the places to get them follow below as a note.
double putPrice(const Put& on, double width, const Price& price, Influence payer) {
  constexpr double signRoom = 42, pictureRoom = 66;
  const Lettering lettering{.font = "name", .size = 32};
  Flow flow{width, lineHeight, 36};
  for (const TableCell& item : itemsOf(price, payer))
    putCell(on, flow.next(widthOf(item.text, lettering) + (item.picture.empty() ? signRoom : pictureRoom)), item,
            lettering);
  const std::string makers = describeMakersOfLacking(payer, price.goods);
  if (makers.empty()) return flow.end();
  stage::Text& words = on.text({0, flow.end(), width, 0}, makers, {.font = "note"});
  words.grow();
  return flow.end() + words.h;
}

double putReckoning(const Put& on, double width, const Price& price, Influence payer) {
  constexpr double air = 14, labelLeft = 24, left = 170;
  // Made with no height, which the last line sets.
  Skin& panel = on.skin({0, 0, width, 0}, "inset");
  double y = air;
  // Each part gets a node of its own, so it can lay itself out from 0, 0. The label comes after it
  // because it needs the height, and is left out when the part is empty.
  const auto line = [&](const char* label, const std::function<double(const Put&, double)>& put) {
    const double height = put(Put(on.on.add(std::make_shared<Node>(), left, y)), width - left - labelLeft);
    if (height > 0) on.text({labelLeft, y, left - labelLeft, height}, label, {.font = "section"});
    y += height;
  };
  line("预计", [&](const Put& part, double room) { return putProspects(part, room, price); });
  // y has moved only if there were prospects; without them there is nothing to divide.
  if (y > air) {
    on.rect({labelLeft, y + air / 2, width - 2 * labelLeft, 1}, theme::line, .25);
    y += air;
  }
  line("所需", [&](const Put& part, double room) { return putPrice(part, room, price, payer); });
  return panel.h = y + air;
}
