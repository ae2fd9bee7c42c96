#include "toolkit/dialogs/description.hpp"

#include <cmath>

#include "stage/put.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "toolkit/dialogs/help_page.hpp"
#include "toolkit/global/global.hpp"

using namespace stage;

namespace {

// Writes from the top down, and gives the height of it all.
using Write = std::function<double(const Put& on, double width)>;

class ReadingWin : public Window {
 public:
  ReadingWin(std::string title, Write write)
      : Window({.layout = "dialogs/description", .place = small}), title_(std::move(title)), write_(std::move(write)) {}

 private:
  void fill() override { text("title", title_); }

  void opened() override {
    constexpr double leastHeight = 120, barWidth = 32;
    auto& page = piece<Holder>("page");
    const auto matter = std::make_shared<Node>();
    const double height = write_(Put(*matter), page.w - barWidth);
    matter->make<Shape>(Shape::box, page.w, height, 0, 0);  // blank parts take the wheel too
    resize("page", std::clamp(std::ceil(height), leastHeight, std::max(leastHeight, page.h)));
    auto& scroll = page.make<EasingAction>(page.w, page.h);
    scroll.content().addChild(matter);
    scroll.refreshScrollBar();
  }

  bool takes(const std::string& key) override {
    if (key != "Return" || stage()->focused()) return false;
    piece<Button>("close").push();
    return true;
  }

  std::string title_;
  Write write_;
};

double putProse(const Put& on, Box box, const std::string& words, bool rich) {
  stage::Text& prose = on.text(box, "", {.font = "prose", .size = 32});
  prose.set(words, rich);
  prose.grow();
  return prose.h;
}

double putTableRow(const Put& on, double top, double width, const HelpBlock& row) {
  constexpr double margin = 16, firstShare = .3;
  const double others = double(row.cells.size()) - 1;
  const double otherWidth = others > 0 ? width * (1 - firstShare) / others : 0;
  double left = 0;
  double height = 0;
  for (const std::string& cell : row.cells) {
    const double wide = left == 0 ? width - others * otherWidth : otherWidth;
    const std::string words = row.kind == HelpBlock::tableHead ? coloured(cell, theme::muted) : cell;
    height = std::max(height, putProse(on, {left + margin, top + 8, wide - 2 * margin, 0}, words, true));
    left += wide;
  }
  row.kind == HelpBlock::tableHead ? on.skin({0, top + height - 2, width, 2}, "line")
                                   : on.skin({0, top, width, height}, "row");
  return height;
}

double putHelp(const Put& on, double width, const HelpPage& page) {
  constexpr double indent = 40, paragraphGap = 18;
  double top = 0;
  auto before = HelpBlock::paragraph;
  for (const HelpBlock& block : page.blocks) {
    const bool goesOn = block.kind == HelpBlock::tableRow || (block.kind == HelpBlock::bullet && before == block.kind);
    if (top > 0 && !goesOn) top += paragraphGap;
    before = block.kind;
    if (block.kind == HelpBlock::paragraph) {
      top += putProse(on, {0, top, width, 0}, block.cells.front(), true);
    } else if (block.kind == HelpBlock::bullet) {
      on.icon(8, top + 13, 16, "done");
      top += putProse(on, {indent, top, width - indent, 0}, block.cells.front(), true);
    } else {
      top += putTableRow(on, top, width, block);
    }
  }
  return top;
}

}  // namespace

void openHelp(int number) {
  const HelpPage page = loadHelpPage(number);
  open<ReadingWin>(global().winContainer, page.title.empty() ? "说明" : page.title,
                   [page](const Put& on, double width) { return putHelp(on, width, page); });
}

void openDescription(Description description) {
  const auto write = [text = std::move(description.text), html = description.html](const Put& on, double width) {
    return putProse(on, {0, 0, width, 0}, text, html);
  };
  open<ReadingWin>(global().winContainer, description.title, write)->closed = std::move(description.closed);
}
