/*
 * Shows a story page by page, before a new game or as an epilogue. pagesOf() breaks a scenario's
 * introduction into pages, while an epilogue brings its own; both use the same window, which
 * differs only in title, pages and last word. `closed` carries on whatever comes next, so it is
 * called even when an introduction has no pages.
 */
#include "screens/games/opening.hpp"

#include <fmt/format.h>

#include "base/text.hpp"
#include "stage/utf8.hpp"
#include "stage/window.hpp"
#include "store/rows/game.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/music.hpp"
#include "toolkit/global/texts.hpp"
#include "toolkit/officers/manners.hpp"

namespace {

using Page = news::Epilogue::Page;

// Whole paragraphs, as many as the layout has lines for.
std::vector<Page> pagesOf(const ConfigRow& scenario, const std::string& picture) {
  constexpr size_t lineLength = 16, linesAPage = 10;
  const auto chapters = readTexts(fmt::format("OPENING.{}:", scenario.ID.text()));
  std::vector<Page> pages;
  Page blank{.picture = picture};
  // Starts as full, so the first paragraph opens a page and pages.back() is there to be written
  // to.
  size_t filled = linesAPage;
  for (const std::string& paragraph : split(scenario.StoryIntroduction, '\n')) {
    if (paragraph.empty()) continue;
    // A paragraph that begins with the key of a chapter starts a new page. The new blank then also
    // serves the pages that follow, until another chapter begins.
    for (const auto& [firstWords, chapter] : chapters) {
      if (!paragraph.starts_with(firstWords)) continue;
      blank = {chapter.Title, chapter.Content};
      filled = linesAPage;
    }
    const std::string indented = "　　" + paragraph + "\n";
    // Rounded up to whole lines, with the two spaces of the indent and the line break counted in:
    // 40 characters make 43, and (43 + 15) / 16 gives 3 lines.
    const size_t lines = (stage::utf8::length(indented) + lineLength - 1) / lineLength;
    // Paragraphs are not split. One of more than ten lines gets a page to itself, and the next one
    // opens another.
    if (filled + lines > linesAPage) {
      pages.push_back(blank);
      filled = 0;
    }
    pages.back().text += indented;
    filled += lines;
  }
  return pages;
}

class StoryOpenningWin : public stage::Window {
 public:
  StoryOpenningWin(std::string title, std::vector<Page> pages, std::string lastWord)
      : Window({.layout = "games/opening", .veil = .7, .closesAtVeil = false}),
        title_(std::move(title)),
        lastWord_(std::move(lastWord)),
        pages_(std::move(pages)) {}

 private:
  void opened() override {
    piece<Text>("title").set(title_);
    button("skip", [this] { close(); });
    button("confirm", [this] { isLast() ? close() : turn(1); });
  }

  void fill() override {
    const Page& page = pages_[page_];
    picture("page.picture", page.picture, stage::Fit::cover);
    piece<Text>("page.text").set(page.text.substr(0, page.text.size() - 1));
    texts({{"page.chapter", page.chapter},
           {"number", fmt::format("{} / {}", page_ + 1, pages_.size())},
           {"confirm", isLast() ? lastWord_ : "继续"}});
    show("skip", !isLast());
    button(
        "last", [this] { turn(-1); }, page_ > 0);
  }

  // Both keys count as taken on the last page too, but do nothing there: only the button closes
  // the window.
  bool takes(const std::string& key) override {
    const bool onward = key == "Right" || key == "Space";
    if (onward && !isLast()) turn(1);
    return onward;
  }

  bool isLast() const { return page_ + 1 == std::ssize(pages_); }

  // Does not check the range. Callers turn forward only before the last page, and the button back
  // is enabled only after the first.
  void turn(int by) {
    constexpr double fadeSeconds = .35;
    page_ += by;
    fill();
    Node& page = piece("page");
    // The new page is filled in while invisible and then fades in.
    page.alpha = 0;
    stage()->clock.tween(page, &Node::alpha, 1, fadeSeconds, stage::Ease::linear);
  }

  const std::string title_, lastWord_;
  const std::vector<Page> pages_;
  int page_ = 0;
};

}  // namespace

void openStoryOpenning(const ConfigRow& scenario, const std::string& picture, std::function<void()> closed) {
  std::vector<Page> pages = pagesOf(scenario, picture);
  // Without an introduction no window opens, and the caller's next step follows at once.
  if (pages.empty()) return closed ? closed() : void();
  stage::open<StoryOpenningWin>(global().winContainer, scenario.StoryName, std::move(pages), "上马")->closed =
      std::move(closed);
}

// Needs at least one page, since the window shows the first as soon as it is filled. The pages are
// copied because their texts are reworded for the player.
void openEpilogue(const news::Epilogue& epilogue, std::function<void()> closed) {
  setGameVoice2URL(epilogue.music);
  std::vector<Page> pages = epilogue.pages;
  for (Page& page : pages) page.text = saidToPlayer(page.text);
  stage::open<StoryOpenningWin>(global().winContainer, epilogue.title, std::move(pages), "守此江山")->closed =
      std::move(closed);
}
