#include "screens/achievements/tier_views.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/achievements/conditions.hpp"
#include "realm/affairs/achievements/rewards.hpp"
#include "realm/affairs/achievements/terms.hpp"
#include "realm/world/common/achievements.hpp"
#include "realm/world/faction/names.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"

using namespace stage;

namespace {

// `present`: the percent that a season's end would store today.
template <class Tier> TierView plainView(const StoryInfo& story, const Tier& tier, int number, double present) {
  TierView view;
  view.id = tier.id;
  view.number = number;
  view.goal = tier.intro;
  view.reward = describeReward(story, tier.reward);
  if (story.config->rules.modify_data > 0) present = 0;
  const double best = getAchievement2Name(story, tier.id.text());
  view.percent = std::min(100.0, std::max(present, best));
  view.isPast = best > present;
  view.isFromStart = wasMetAtStart(story, tier.id);
  if (view.isFromStart || isAchievementReward2Name(story, tier.id)) view.state = TierView::claimed;
  else if (isTierReached(story, tier.id)) view.state = TierView::claimable;
  else if (present >= 100) view.state = TierView::awaitingSeason;
  return view;
}

bool isReached(const TierView& tier) { return tier.state == TierView::claimable || tier.state == TierView::claimed; }

// Breaks a line of a card after a comma or a colon, never within a name or a figure. `room`: in Chinese letters.
std::string inNarrowLines(const std::string& words, double room) {
  constexpr double narrow = .56;
  std::string lines;
  double filled = 0;
  for (const std::string& phrase : split(ReplaceAll(ReplaceAll(words, "、", "、|"), "：", "：|"), '|')) {
    const double width = sumOf(characters(phrase), [&](const std::string& one) { return one.size() > 1 ? 1 : narrow; });
    const bool breaks = filled > 0 && filled + width > room;
    lines += (breaks ? "<br>" : "") + phrase;
    filled = (breaks ? 0 : filled) + width;
  }
  return lines;
}

std::string listOfLacking(std::vector<std::string> places) {
  constexpr size_t mostTold = 4, named = 3;
  const size_t all = places.size();
  if (all <= mostTold) return join(places, "、");
  places.resize(named);
  return fmt::format("{}等{}处", join(places, "、"), all);
}

std::string listOf(std::vector<Milestone> milestones) {
  constexpr size_t lines = 5;  // more than these stand side by side
  std::erase_if(milestones, [](const Milestone& one) { return one.name.empty(); });
  const size_t abreast = (milestones.size() + lines - 1) / lines;
  std::string list;
  for (size_t i = 0; i < milestones.size(); ++i) {
    const Milestone& one = milestones[i];
    std::string words = one.name;
    if (one.need > 1) words += " " + roundAmount(one.have) + " / " + roundAmount(one.need);
    if (i > 0) list += i % abreast == 0 ? "<br>" : " ";
    if (one.isMet()) list += coloured("●" + words, theme::friendly);
    else if (one.lacking.empty() || abreast > 1) list += "○" + words;
    else list += "○" + words + "尚缺：" + listOfLacking(one.lacking);
  }
  return list;
}

constexpr double letter = 26;  // of a card's words

void putRich(const Put& on, Box at, const std::string& words, double leading, unsigned colour) {
  auto& text = on.text(at, "", {.font = "prose", .colour = colour, .size = letter});
  text.look.leading = leading;
  text.set(words, true);
}

void putSeal(const Put& on, Box at, const TierView& tier) {
  if (isReached(tier)) on.skin(at, "seal");
  else on.rect(at, theme::veil, .7);
  on.text(at, getChineseNumber(tier.number), {.font = "brush.seal", .colour = isReached(tier) ? 0 : theme::muted});
}

// The button, or how far it is to go.
void putState(const Put& on, Box at, const TierView& tier, std::function<void()> claim) {
  if (tier.state == TierView::claimable) {
    on.button(at, "button", "领取", std::move(claim)).rename("claim" + std::to_string(tier.number));
    return;
  }
  const bool isOpen = tier.state == TierView::open;
  const std::string words = isOpen             ? (tier.isPast ? "曾达 " : "") + numberText(tier.percent) + "%"
                            : tier.isFromStart ? "开局已有"
                            : tier.state == TierView::claimed ? "已领取"
                                                              : "待季末核算";
  const unsigned colour = isOpen ? theme::pale : tier.state == TierView::claimed ? theme::muted : theme::friendly;
  const bool isOver = tier.state == TierView::claimed;
  const double taken =
      on.text({at.x, at.y, at.w, at.h - (isOver ? 0 : 10)}, words, {.align = 'c', .colour = colour}).textWidth();
  if (isOver) on.icon(at.x + (at.w - taken) / 2 - 40, at.y + at.h / 2 - 16, 32, "yes", theme::friendly);
  else on.gauge({at.x, at.y + at.h - 8, at.w, 6}, tier.percent / 100, isOpen ? 0 : theme::friendly);
}

}  // namespace

TierView viewOf(const FactionMeasures& measures, const AchievementTier& tier, int number) {
  const std::optional<double> measure = getTierMeasure(measures, tier);
  const double target = tier.target();
  TierView view = plainView(measures.faction.story(), tier, number, percentOf(measure.value_or(0), target));
  const Id code = tier.code();
  view.goal = ReplaceAll(tier.intro, "{}", code ? getRankName(measures.faction, code) : roundAmount(target));
  if (measure && !code && view.goal != tier.intro && !isReached(view)) view.standing = "现为 " + roundAmount(*measure);
  return view;
}

TierView viewOf(const FactionMeasures& measures, const StoryTier& tier, int number) {
  const Verdict verdict = judgeCondition(measures, tier.condition);
  TierView view = plainView(measures.faction.story(), tier, number, verdict.percent);
  // A tier may count for nothing until all is done: he still sees how far he has come.
  const auto share = [](const Milestone& one) { return std::min(1., ratio(one.have, one.need)); };
  const double done = std::floor(100 * meanOf(verdict.milestones, share));
  view.isPast = view.isPast && done < view.percent;
  view.percent = std::max(view.percent, done);
  view.name = tier.name;
  view.picture = tier.picture;
  view.standing = isReached(view) ? coloured("●此功已成", theme::friendly) : listOf(verdict.milestones);
  return view;
}

void putTierRow(const Put& on, Box at, const TierView& tier, bool isNext, std::function<void()> claim) {
  constexpr double indent = 96, stateWidth = 200, standingWidth = 260;
  const double words = at.w - indent - stateWidth - 48, x = at.x + indent;
  const bool isOver = tier.state == TierView::claimed;
  on.skin(at, isNext ? "row.hover" : "row");
  putSeal(on, {at.x + 16, at.y + (at.h - 56) / 2, 56, 56}, tier);
  on.text({x, at.y + 8, words - standingWidth, 48}, tier.goal,
          {.font = "name", .colour = isOver ? theme::muted : 0, .size = 32});
  on.text({x + words - standingWidth, at.y + 8, standingWidth, 48}, isNext ? tier.standing : "",
          {.font = "value", .colour = theme::gold});
  on.text({x, at.y + 56, words, 38}, "奖赏　" + join(tier.reward, "；"), {.font = "note"});
  putState(on, {at.x + at.w - stateWidth - 16, at.y + (at.h - 60) / 2, stateWidth, 60}, tier, std::move(claim));
}

void putTierCard(const Put& on, Box at, const TierView& tier, bool isNext, std::function<void()> claim) {
  constexpr double margin = 18, pictureHeight = 190;
  const Box scene{at.x, at.y, at.w, pictureHeight};
  const auto band = [&](double top, double height) {
    return Box{at.x + margin, at.y + top, at.w - 2 * margin, height};
  };
  on.skin(at, "inset");
  on.picture(scene, tier.picture).fit = Fit::cover;
  if (!isNext && tier.state == TierView::open) on.rect(scene, theme::veil, .45);
  on.skin({at.x, at.y + pictureHeight - 110, at.w, 110}, "fade.up");
  on.skin(isNext ? at : scene, "frame");
  putSeal(on, {at.x + 12, at.y + 12, 52, 52}, tier);
  on.text(band(pictureHeight - 68, 64), tier.name, {.font = "brush", .size = 52});
  putRich(on, band(200, 104), tier.goal, 3, theme::pale);
  const auto narrowed = [room = (at.w - 2 * margin) / letter](std::vector<std::string> lines) {
    for (std::string& line : lines) line = inNarrowLines(line, room);
    return join(lines, "<br>");
  };
  putRich(on, band(310, 168), narrowed(split(ReplaceAll(tier.standing, "<br>", "\n"), '\n')), 2, theme::gold);
  on.text(band(482, 34), "奖赏", {.font = "section", .size = 26});
  on.skin({at.x + 84, at.y + 498, at.w - 84 - margin, 2}, "line");
  putRich(on, band(516, 128), narrowed(tier.reward), 0, theme::muted);
  putState(on, band(at.h - 68, 56), tier, std::move(claim));
}
