/*
 * Plays one turn in small pieces, a few milliseconds in each frame. Each frame does one thing at
 * most: wait for a popup or a pause, go on saving, refresh the map, or work on the turn. When the
 * turn's steps have something to show, watch() sets the pause and starts the refresh, and play()
 * is not reached again until both are over. The panel opens with the runner and is closed by
 * finish().
 */
#include "screens/map/turn_runner.hpp"

#include <utility>

#include "realm/game/turn/turn.hpp"
#include "screens/games/saving.hpp"
#include "screens/map/sheets/running_days.hpp"
#include "store/map_event.hpp"
#include "store/news.hpp"
#include "store/turn_state.hpp"
#include "toolkit/dialogs/event_popup.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/global/music.hpp"

namespace {

constexpr std::chrono::milliseconds budget(5);  // of a frame; drawing needs the rest
constexpr double haste = 4;

struct Speed {
  double quietDay;  // ms, of one on which nothing is seen to move
  double fights;
};
const Speed& chosenSpeed() {
  static constexpr Speed speeds[] = {{90, 1}, {220, .7}, {90, 1}, {40, 1.7}};
  const int speed = global().myMember.GameSpeed;
  // A setting outside the table falls back to the third row: 7 gives a quiet day of 90 ms and
  // fights at plain pace.
  return speeds[speed >= 0 && speed < std::ssize(speeds) ? speed : 2];
}

PlayerSwitches playerSwitches() {
  const Settings& settings = global().myMember;
  return {.MakeThief = settings.MakeThief > 0,
          .AIMutiny = settings.AIMutiny > 0,
          .AINewHero = settings.AINewHero > 0,
          .AIMakeChild = settings.AIMakeChild > 0,
          .AutoEmploy = settings.AutoEmploy > 0,
          .QuickGame = settings.QuickGame > 0,
          .isMobile = isMobile()};
}

}  // namespace

TurnRunner::TurnRunner(MapScene& scene, StoryInfo& story, Autosave* autosave, std::function<void()> done)
    : scene_(scene), story_(story), saving_(autosave), done_(std::move(done)) {
  on(stage::On::added, [this](stage::Event&) { panel_ = stage::open<RunningInfomation>(*parent(), story_); });
  on(stage::On::frame, [this](stage::Event&) { frame(); });
}

void TurnRunner::frame() {
  // The order matters: save() does work and comes last, so it rests during popups, pauses and a
  // pending exit.
  if (popupOpen_ || global().isExitAsked || stage()->clock.now() < resumeAt_ || save()) return;
  if (refreshing_ && refreshing_->next()) return;
  // The frame in which the refresh ended is given up as well, so the turn goes on in the next.
  if (std::exchange(refreshing_, {})) return;
  play();
}

// True: this frame has gone into saving. The turn goes on however that ends.
bool TurnRunner::save() {
  if (!saving_) return false;
  showProgress("自动保存中...");
  if (saving_->work(budget)) return true;
  // saving_ is emptied before the result is read, so later frames pass straight on to the turn.
  if (const std::string error = std::exchange(saving_, nullptr)->finish(); !error.empty())
    alert("自动保存失败：" + error);
  return true;
}

void TurnRunner::play() {
  if (!turn_) {
    setGameMusic(Music::running);
    // The switches must be in the story before playTurn() begins to work on it.
    story_.switches = playerSwitches();
    scene_.beginTurn();
    turn_ = playTurn(story_);
  }
  const Steps::State state = workFor(*turn_, budget);
  if (state == Steps::finished) return finish();
  if (state == Steps::show && !showFamousSkill()) watch();
  showProgress(turn_->text());
}

void TurnRunner::watch() {
  const double now = stage()->clock.now(), pace = panel_->isHurried() ? haste : 1;
  const int day = story_.turn.nActionDays;
  // A new day first waits for the end of the one before, and its events come with a later step. At
  // now = 1000 with an end at 1050, the pause lasts to 1050 and a quiet day of 90 ms then ends at
  // 1140, or at 1072.5 when hurried.
  if (day != day_ && day > 0) {
    resumeAt_ = dayEndsAt_;
    dayEndsAt_ = std::max(now, dayEndsAt_) + chosenSpeed().quietDay / pace;
    day_ = day;
    return;
  }
  // The count is back at 0 after the marches; one past the last day tells this from the time
  // before the first.
  if (day == 0 && day_ > 0) day_ = daysPerRound + 1;
  // Only events added since the last call: with 5 played and 8 in the list, the last three.
  const auto events = std::span(story_.news.events).subspan(std::exchange(eventsPlayed_, story_.news.events.size()));
  resumeAt_ = day == 0 ? now : now + scene_.playDay(events, {pace, pace * chosenSpeed().fights});
  refreshing_ = scene_.refresh();
}

bool TurnRunner::showFamousSkill() {
  constexpr double readingTime = 5000;
  // The mark is set only when there is a skill to show. The step it takes from watch() costs no
  // events, as these are still counted as unplayed.
  if (!story_.news.famousSkill || std::exchange(skillShown_, true)) return false;
  popupOpen_ = true;
  // The popup may close after the runner is gone, and must not write to it then.
  const auto closed = [this, self = weak_from_this()] {
    if (!self.expired()) popupOpen_ = false;
  };
  openEvent(*story_.news.famousSkill, closed, readingTime);
  return true;
}

// Work that is over in a moment is only named on the panel: an overlay that came and went would flash.
void TurnRunner::showProgress(std::string_view text) {
  constexpr double patience = 600;
  const double now = stage()->clock.now();
  panel_->setDays(day_, text);
  // The time of the first text is kept while the texts change, and an empty one clears it. Work
  // that began at 1000 gets its overlay after 1600, whatever it was called in between.
  busySince_ = text.empty() ? std::nullopt : std::optional(busySince_.value_or(now));
  busySince_&& now > *busySince_ + patience ? setLoadingText(std::string(text)) : closeLoading();
}

void TurnRunner::finish() {
  closeLoading();
  panel_->closeWin();
  done_();
  // Last, because the stage may hold the only reference to this node.
  remove();
}
