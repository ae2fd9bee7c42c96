#include "screens/errands/errand_results.hpp"

#include "screens/lists/treasures.hpp"
#include "stage/put.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/officers/presence.hpp"

using namespace stage;

namespace {

constexpr double rowHeight = 130;

// By the setting of the results.
constexpr struct {
  const char *title, *picture;
} backdrops[] = {
    {"寻宝", "images/event/treasure-found"}, {"得货", "images/event/market"}, {"巡访", "images/event/pottery"}};

class CityExploreResultWin : public Window {
 public:
  CityExploreResultWin(const StoryInfo& story, news::ErrandResults results)
      : Window({.layout = "errands/cityexploreresult", .veil = .8, .place = small}),
        story_(story),
        results_(std::move(results)) {}

 private:
  int count() const { return static_cast<int>(results_.lines.size()); }

  void fill() override {
    text("heading", backdrops[results_.setting].title);
    button("confirm", [this] { close(); });
  }

  // A short list makes the window lower, down to where its picture is seen whole.
  void opened() override {
    constexpr int fewestRows = 2, mostRows = 5;
    resize("lines", std::clamp(count(), fewestRows, mostRows) * rowHeight);
    picture("bg", backdrops[results_.setting].picture, Fit::cover);
    auto& room = piece<Holder>("lines");
    const double height = std::min(room.h, count() * rowHeight);
    List& list = room.add(std::make_shared<List>(room.w, height, rowHeight), 0, (room.h - height) / 2);
    list.fill(count(), [this, width = room.w](Node& row, int i) { putLine(row, results_.lines[i], width); });
    if (results_.found) list.reveal(count() - 1);
  }

  void putLine(Node& row, const news::ErrandResults::Line& line, double width) {
    constexpr double faceWidth = 90, faceHeight = 105, wordsAt = 118;
    const Put on(row);
    const double top = (rowHeight - faceHeight) / 2;
    on.skin({0, top, faceWidth, faceHeight}, "sitter");
    putPortrait(row.add(std::make_shared<Holder>(faceWidth, faceHeight), 0, top), story_.heroes[line.hero], true);
    Text& words = on.text({wordsAt, top, width - wordsAt - 32, faceHeight}, "", {.font = "prose", .size = 32});
    words.set(softened(line.content), true);
    words.y += std::max(0.0, (faceHeight - words.textHeight()) / 2);
    if (count() > 1) on.rect({0, rowHeight - 2, width - 32, 2}, theme::line, .2);
  }

  const StoryInfo& story_;
  news::ErrandResults results_;
};

}  // namespace

void openErrandResults(const StoryInfo& story, news::ErrandResults results, std::function<void()> closed) {
  const Id found = results.found;
  const auto list = open<CityExploreResultWin>(global().winContainer, story, std::move(results));
  list->closed = whileGameRuns([found, &story, closed = std::move(closed)] {
    if (const Item treasure = story.items[found]) openShowItem(treasure);
    if (closed) closed();
  });
}
