/*
 * Shows one numbered lesson at a time over the map. The number lives in the member settings and
 * not here, so a frame handler compares it with the one last filled in and refills on a
 * difference. Steps forward or back skip numbers that yield no lesson. A lesson that asks for an
 * order waits after its button is pressed: the change count is remembered, and follow() moves on
 * once the windows are closed and that count differs.
 */
#include "screens/map/sheets/guide_sheet.hpp"

#include <utility>

#include "screens/map/lessons.hpp"
#include "screens/map/map.hpp"
#include "screens/map/sheets/bar_buttons.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/message.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/officers/manners.hpp"
#include "toolkit/officers/presence.hpp"

GuideSheet::GuideSheet(PlayedGame game) : Window({.layout = "map/guide", .place = sheet}), game_(game) {
  on(stage::On::frame, [this](stage::Event&) {
    follow();
    if (visible == !isAway() && shown_ == global().myMember.GameHelp) return;
    visible = !isAway();
    refill();
  });
}

bool GuideSheet::isAway() const { return !game_.player() || global().myMember.GameHelp <= 0 || areBarsBlocked(); }

// The order that a lesson asks for may take several windows, and a look at the map; he may also think better of it.
void GuideSheet::follow() {
  if (!asked_ || isAway() || !global().winContainer.children().empty() || !global().infoContainer.children().empty())
    return;
  // The mark is cleared whether or not anything changed: a player who closes the windows without
  // an order keeps the lesson and must press its button again.
  if (std::exchange(asked_, {}) != global().changes) go(1);
}

// Over the lessons that have nothing to teach just now.
void GuideSheet::go(int step) {
  // From 3 with step 1, when 4 yields nothing and 5 does, this reaches 5. Stepping back past 1
  // leaves the number alone; stepping past the end hands on countLessons() + 1.
  int number = global().myMember.GameHelp + step;
  while (number >= 1 && number <= countLessons() && !getLesson(game_, number)) number += step;
  if (number >= 1) reachLesson(number);
  refill();
}

void GuideSheet::turnEnded() {
  const auto lesson = getLesson(game_, global().myMember.GameHelp);
  if (lesson && !lesson->open) go(1);
}

void GuideSheet::fill() {
  constexpr double below = 108, margin = 14;
  // Noted before anything below can call go(), whose refill() comes back in here.
  const int before = std::exchange(shown_, global().myMember.GameHelp);
  if (before != shown_) asked_.reset();
  visible = !isAway();
  if (!visible) return;
  const std::optional<Lesson> lesson = getLesson(game_, shown_);
  if (!lesson) return go(1);
  // Only a move from one lesson to another shifts the map. The first fill (-1) and switching the
  // lessons on again (0) leave the view where it is.
  if (before > 0 && before != shown_ && lesson->where) setMapPosition3(*lesson->where);
  layout().x = stage()->unitsWide() - layout().designWidth - margin;
  layout().y = below;
  texts({{"title", lesson->title},
         {"words", saidToPlayer(lesson->words)},
         {"count", fmt::format("{} / {}", shown_, countLessons())},
         {"do", lesson->button}});
  if (const Hero counsellor = game_.player().Counsellor())
    putPortrait(piece<stage::Holder>("portrait"), counsellor, true);
  else picture("portrait", DEFAULT_MANAGER_ICON, stage::Fit::cover);
  button(
      "last", [this] { go(-1); }, shown_ > 1);
  button("next", [this] { go(1); });
  button("close", [] { reachLesson(0); });
  button("do", [this, lesson = *lesson] {
    global().winContainer.removeAll();
    if (lesson.isOrder) asked_ = global().changes;
    else go(1);
    lesson.open();
  }).visible = lesson->open != nullptr;
}
