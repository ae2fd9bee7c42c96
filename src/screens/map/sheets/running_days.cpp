/*
 * Shows the day of a running turn, a row of day marks and the counsellor's lines, and lets the
 * player ask for haste or look at his own fights. The owner calls setDays() as often as it likes;
 * a refill follows only when the day, the progress text or the number of lines differs from what
 * is shown. The story is held by reference and read anew with each fill, so it must outlive the
 * panel.
 */
#include "screens/map/sheets/running_days.hpp"

#include "base/number_text.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/city/place.hpp"
#include "screens/map/map.hpp"
#include "stage/put.hpp"
#include "stage/theme.hpp"
#include "store/map_event.hpp"
#include "store/news.hpp"
#include "store/story.hpp"

namespace {

constexpr double slideSeconds = .2;
constexpr double head = 108, margin = 10;

// The id may be of an army or of a city, so both tables are asked.
bool isPlayers(const StoryInfo& story, Id who) {
  return isArmy2Player(story.armies[who]) || isCity2Player(story.cities[who]);
}

// An event counts if the player acts in it or is among those struck, and its first impact gives
// the place. Places nearer than 800 to one already kept are dropped: of x = 1000, 1700 and 1900 on
// one height, 1700 is dropped (700 away) and 1900 is kept (900 away).
std::vector<MapPoint> findOwnFights(const StoryInfo& story) {
  constexpr double apart = 800;
  std::vector<MapPoint> fights;
  for (const MapEvent& event : story.news.events) {
    const auto isStruck = [&](const Impact& impact) { return isPlayers(story, impact.target); };
    if (event.impacts.empty() || !(isPlayers(story, event.who) || std::ranges::any_of(event.impacts, isStruck)))
      continue;
    const MapPoint place = event.impacts.front().point;
    const auto isSame = [&](MapPoint fight) { return std::hypot(fight.x - place.x, fight.y - place.y) < apart; };
    if (std::ranges::none_of(fights, isSame)) fights.push_back(place);
  }
  return fights;
}

}  // namespace

RunningInfomation::RunningInfomation(const StoryInfo& story)
    : Window({.layout = "map/runninginfo", .place = lowerSheet}), story_(story) {}

// Without a player the reports are always on; otherwise his setting decides. Before the first day
// there are none.
size_t RunningInfomation::countLines() const {
  const bool reports = !story_.player() || story_.player()->extra.counsellor_running_info > 0;
  return reports && day_ > 0 ? story_.news.arrRunningInfo.size() : 0;
}

void RunningInfomation::setDays(int day, std::string_view progress) {
  if (day == day_ && progress == progress_ && countLines() == lines_) return;
  day_ = day;
  progress_ = progress;
  refill();
}

void RunningInfomation::opened() {
  y = head * scaleY;
  stage()->clock.tween(*this, &Node::y, 0, slideSeconds, stage::Ease::circInOut);
}

// Fades out first and closes when the tween ends, so the panel outlives this call by slideSeconds.
void RunningInfomation::closeWin() {
  stage()->clock.tween(*this, &Node::alpha, 0, slideSeconds, stage::Ease::circInOut, [this] { close(); });
}

void RunningInfomation::fill() {
  fillDays();
  fillLines();
  button("speed", [this] {
    hurried_ = !hurried_;
    refill();
  }).alpha = hurried_ ? 1 : .6;
  fights_ = findOwnFights(story_);
  button(
      "watch", [this] { watchNextFight(); }, !fights_.empty());
}

void RunningInfomation::watchNextFight() {
  // The counter runs on through refills, and the remainder keeps it within a list that has changed
  // its length: with 3 fights, a counter of 4 shows index 1.
  if (!fights_.empty()) setMapPosition3(fights_[watched_++ % fights_.size()]);
}

void RunningInfomation::fillDays() {
  constexpr double aDay = 33, size = 18, present = 32;
  text("day", day_ == 0 ? "整军" : day_ > daysPerRound ? "收兵" : "第" + getChineseNumber(day_) + "日");
  text("progress", progress_);
  Node& days = piece("running");
  days.removeAll();
  days.visible = progress_.empty();
  for (int day = 1; day <= daysPerRound; ++day) {
    // Each mark is centred on its own step of 33, so the wider one of the present day does not
    // push the others: day 3 starts at 66 - 9 = 57, or at 66 - 16 = 50 when it is the present one.
    const double wide = day == day_ ? present : size;
    const unsigned colour = day <= day_ ? stage::theme::gold : stage::theme::off;
    stage::Put(days).icon((day - 1) * aDay - wide / 2, -wide / 2, wide, day <= day_ ? "own" : "neutral", colour);
  }
}

// The panel is only as high as its lines, five at most.
void RunningInfomation::fillLines() {
  auto& list = piece<stage::List>("info");
  lines_ = countLines();
  layout().x = margin;
  layout().y = stage()->unitsHigh() - head - std::min(list.h, double(lines_) * list.rowHeight);
  // A copy, because the list draws rows and answers taps later, when the story's own lines may
  // have changed.
  const std::vector<News> lines(story_.news.arrRunningInfo.begin(), story_.news.arrRunningInfo.begin() + long(lines_));
  list.refill(int(lines_), [lines, wide = list.w, high = list.rowHeight](Node& row, int i) {
    const News& line = lines[size_t(i)];
    const stage::Put on(row);
    on.skin({0, 0, wide - 12, high}, "row");
    on.icon(8, high / 2 - 9, 18, "own", stage::theme::gold);
    stage::Text& words = on.text({40, 4, wide - 90, high - 8}, "", {.size = 28});
    words.look.wrap = true;
    words.set(line.content, line.html);
    if (line.point) on.icon(wide - 46, high / 2 - 12, 24, "next");
  });
  list.tapped = [lines](int i) {
    if (const auto point = lines[size_t(i)].point) setMapPosition3(*point);
  };
  if (lines_ > 0) list.reveal(int(lines_) - 1);
}
