#include "screens/games/opening.hpp"

#include <fmt/format.h>

#include "base/text.hpp"
#include "screens/global/global.hpp"
#include "stage/utf8.hpp"
#include "stage/window.hpp"

namespace {

// Whole paragraphs, as many as are read at ease.
std::vector<std::string> pagesOf(const std::string& introduction) {
  constexpr size_t lineLength = 37, linesAPage = 5;
  std::vector<std::string> pages;
  size_t filled = linesAPage;
  for (const std::string& paragraph : split(introduction, '\n')) {
    if (paragraph.empty()) continue;
    const std::string indented = "　　" + paragraph;
    const size_t lines = (stage::utf8::length(indented) + lineLength - 1) / lineLength;
    if (filled + lines > linesAPage) {
      pages.push_back(indented);
      filled = lines;
    } else {
      pages.back() += "\n" + indented;
      filled += lines;
    }
  }
  return pages;
}

class StoryOpenningWin : public stage::Window {
 public:
  StoryOpenningWin(std::vector<std::string> pages, std::string picture)
      : Window({.layout = "games/opening", .veil = .7, .closesAtVeil = false}),
        pages_(std::move(pages)),
        picture_(std::move(picture)) {}

 private:
  void opened() override {
    picture("picture", picture_, stage::Fit::cover);
    button("skip", [this] { close(); });
    button("confirm", [this] { isLast() ? close() : turn(1); });
  }

  void fill() override {
    piece<Text>("text").set(pages_[page_]);
    text("page", fmt::format("{} / {}", page_ + 1, pages_.size()));
    text("confirm", isLast() ? "上马" : "继续");
    button(
        "last", [this] { turn(-1); }, page_ > 0);
  }

  bool takes(const std::string& key) override {
    const bool onward = key == "Right" || key == "Space";
    if (onward && !isLast()) turn(1);
    return onward;
  }

  bool isLast() const { return page_ + 1 == std::ssize(pages_); }

  void turn(int by) {
    constexpr double fadeSeconds = .35;
    page_ += by;
    fill();
    Node& words = piece("text");
    words.alpha = 0;
    stage()->clock.tween(words, &Node::alpha, 1, fadeSeconds, stage::Ease::linear);
  }

  const std::vector<std::string> pages_;
  const std::string picture_;
  int page_ = 0;
};

}  // namespace

void openStoryOpenning(const std::string& introduction, std::string picture, std::function<void()> closed) {
  std::vector<std::string> pages = pagesOf(introduction);
  if (!pages.empty())
    stage::open<StoryOpenningWin>(global().winContainer, std::move(pages), std::move(picture))->closed =
        std::move(closed);
  else if (closed) closed();
}
