/*
 * Writes the date, money and food into the bar at the top and keeps them up to date. A frame
 * handler compares three watched numbers with those of the frame before and rewrites just the
 * figures when one differs. Food warnings, the reward sign and the alert lights are worked out in
 * fill() alone, so whoever changes their causes has to call refill().
 */
#include "screens/map/sheets/top_bar.hpp"

#include <utility>

#include "base/text.hpp"
#include "realm/affairs/achievements/rewards.hpp"
#include "realm/world/faction/food.hpp"
#include "screens/map/sheets/bar_buttons.hpp"
#include "store/news.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/tip.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/window_modes.hpp"

// Each unit starts at ten times its own size, and only above the limit: 250000 gives "25.00" 万,
// while exactly 1e9 still gives "100000.00" 万. Negative amounts are written out in full.
NumberAndUnit barAmount(double amount, std::string_view unit) {
  if (amount > 1e9) return {fixedText(amount / 1e8, 2), fmt::format("亿{}", unit)};
  if (amount > 1e5) return {fixedText(amount / 1e4, 2), fmt::format("万{}", unit)};
  return {numberText(amount), std::string(unit)};
}

namespace {

// Both signs can hold at once, and then each gets its line. With neither, only the title is left.
Tip explainFoodSigns(Influence player) {
  const auto [shortage, full] = getFoodStatus(player);
  std::vector<std::string> lines;
  if (shortage)
    lines.push_back("照眼下所耗，不够吃到年底，尚差" + doNumber(getLackingFood(player), "石") + "。收成未计在内。");
  if (full) lines.emplace_back("军仓已满，年底装不下的只能放弃。");
  return {"军粮", join(lines, "<br>")};
}

}  // namespace

DateTimeTool::DateTimeTool(PlayedGame game)
    : Window({.layout = "map/datetime", .place = sheet}), game_(game), story_(game.story()) {
  on(stage::On::frame, [this](stage::Event&) {
    // The new values are stored even when the layout is not there yet; nothing is lost, as fill()
    // writes the figures anyway.
    if (std::exchange(shown_, watched()) == watched() || !has("date")) return;
    fillFigures();
    stage()->changed = true;
  });
}

std::array<double, 3> DateTimeTool::watched() const {
  return {1. * story_.round(), story_.player()->Money, story_.player()->Food};
}

void DateTimeTool::opened() {
  // The text is worked out when the tip is asked for, so it is newer than the signs beside it may
  // be.
  addTip(piece("tool.food"), [this] { return story_.player() ? explainFoodSigns(story_.player()) : Tip{}; });
}

void DateTimeTool::fill() {
  constexpr double stripWidth = 1761;
  // Keeps the strip at the right edge: on a stage 1920 wide it starts at 159.
  piece("tool").x = stage()->unitsWide() - stripWidth;
  fillFigures();
  const Influence player = story_.player();
  const FoodStatus food = player ? getFoodStatus(player) : FoodStatus{};
  show("tool.lack", food.shortage);
  show("tool.full", food.full);
  show("tool.reward", !getClaimableTiers(story_).empty());
  fillLights();
  for (const BarButton& one : topBarButtons()) button(one.piece, [this, &one] { pressBarButton(one, game_); });
}

void DateTimeTool::fillFigures() {
  fillDate();
  const Influence player = story_.player();
  // To a watcher the buttons compare the factions, so they bear words.
  fillAmount("tool.money", player ? barAmount(player->Money, "两") : NumberAndUnit{"金钱"});
  fillAmount("tool.food", player ? barAmount(player->Food, "石") : NumberAndUnit{"粮食"});
}

void DateTimeTool::fillDate() {
  const Date date = story_.date();
  texts({{"date.month", getMonthtoString(date.rounds) + getRoundtoString(date.rounds)},
         {"date.year", getYearFormation(date.year())}});
  piece<stage::Clip>("date.season").gotoAndStop(date.season());
  // This runs again with each change of the figures, and without the check every run would add
  // another handler to the same piece.
  if (piece("date").hears(stage::On::click)) return;
  piece("date").on(stage::On::click, [this](stage::Event&) {
    if (!isMobile()) stage()->clock.later([] { setWindowMode(0); });
  });
}

void DateTimeTool::fillAmount(const std::string& name, const NumberAndUnit& shown) {
  constexpr double gap = 6;
  text(name + "2", shown.number);
  text(name + "_unit", shown.unit);
  const auto& figure = piece<stage::Text>(name + "2");
  // The unit follows the number's real width, up to the width of its field: with x = 100 and a
  // field of 120, a text of 80 puts it at 186, one of 150 at 226.
  piece(name + "_unit").x = figure.x + std::min(figure.w, figure.textWidth()) + gap;
}

void DateTimeTool::fillLights() {
  const TurnNews& news = story_.news;
  const bool lights[] = {!news.arrPlayerInfo.empty(), !news.arrUnusualCity.empty(), !news.arrBeAttackedInfo.empty()};
  // arrMutingInfo raises the alarm too, though it has no light of its own.
  const bool alarmed = std::ranges::count(lights, true) > 0 || !news.arrMutingInfo.empty();
  piece<stage::Clip>("tool.attack").gotoAndStop(alarmed ? "alert" : "quiet");
  for (int light = 0; light < 3; ++light) show(fmt::format("tool.attack.light{}", light + 1), lights[light]);
}
