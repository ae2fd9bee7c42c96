#include "screens/errands/errand_results.hpp"

#include "screens/global/global.hpp"
#include "screens/lists/treasures.hpp"
#include "screens/officers/presence.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "stage/window.hpp"
#include "store/story.hpp"
#include "stage/rich.hpp"

using namespace stage;

namespace {

// By the setting of the results.
constexpr struct {
  const char *title, *picture;
} backdrops[] = {{"寻宝", "images/event/treasure-found"}, {"得货", "images/event/market"}, {"巡访", "images/event/pottery"}};

class CityExploreResultWin : public Window {
 public:
  CityExploreResultWin(const StoryInfo& story, news::ErrandResults results)
      : Window({.layout = "errands/cityexploreresult", .veil = .8, .place = small}), story_(story), results_(std::move(results)) {}

 private:
  int count() const { return static_cast<int>(results_.lines.size()); }

  void fill() override {
    text("heading", backdrops[results_.setting].title);
    button("confirm", [this] { close(); });
  }

  void opened() override {
    auto& list = piece<List>("content");
    fitHeight(list);
    picture("bg", backdrops[results_.setting].picture, Fit::cover);
    list.fill(count(), [this, &list](Node& row, int i) { putLine(row, results_.lines[i], list.w, list.rowHeight); });
    if (results_.found) list.reveal(count() - 1);
  }

  // A short list makes the window lower, down to where its picture is seen whole.
  void fitHeight(List& list) {
    constexpr int fewestRows = 2, mostRows = 5;
    const double room = std::clamp(count(), fewestRows, mostRows) * list.rowHeight;
    resize("lines", room);
    if (count() < fewestRows) list.y += (room - list.rowHeight) / 2;
    list.h = std::min(room, count() * list.rowHeight);
    list.mask = list.own();
  }

  void putLine(Node& row, const news::ErrandResults::Line& line, double width, double height) {
    constexpr double faceWidth = 90, faceHeight = 105, wordsAt = 118;
    const Put on(row);
    const double top = (height - faceHeight) / 2;
    on.skin({0, top, faceWidth, faceHeight}, "sitter");
    putPortrait(row.add(std::make_shared<Holder>(faceWidth, faceHeight), 0, top), story_.heroes[line.hero], true);
    Text& words = on.text({wordsAt, top, width - wordsAt - 32, faceHeight}, "", {.font = "prose", .size = 32});
    words.set(softened(line.content), true);
    words.y += std::max(0.0, (faceHeight - words.textHeight()) / 2);
    if (count() > 1) on.rect({0, height - 1, width - 32, 1}, theme::line, .25);
  }

  const StoryInfo& story_;
  news::ErrandResults results_;
};

}  // namespace

void openErrandResults(const StoryInfo& story, news::ErrandResults results, std::function<void()> closed) {
  const Id found = results.found;
  const auto list = open<CityExploreResultWin>(global().winContainer, story, std::move(results));
  list->closed = [found, game = std::weak_ptr(global().dataStoryInfo), closed = std::move(closed)] {
    if (const auto running = game.lock(); running && running->items[found]) openShowItem(running->items[found]);
    if (closed) closed();
  };
}
