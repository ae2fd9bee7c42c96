#include "realm/throne/steward/advice.hpp"

#include <fmt/format.h>

#include "realm/affairs/achievements/rewards.hpp"
#include "realm/throne/steward/advice_findings.hpp"

namespace {

// What may be said of several at once, the least pressing first, and what is done about all of them if that is not the
// same as for one.
struct SharedTrouble {
  Advice::Kind kind;
  const char *trouble, *remedy = "";
};
constexpr SharedTrouble sharedTroubles[] = {
    {Advice::idleArmies, "屯军远离边境"},  {Advice::strayArmies, "在野外待命", "召回城中，或各派差使"},
    {Advice::raid, "来犯之敌尚不足惧"},    {Advice::easyPrize, "邻敌空虚可取"},
    {Advice::stoppedWork, "工程停工"},     {Advice::nothingOnSale, "无货在售"},
    {Advice::noGovernor, "无人主政"},      {Advice::crime, "罪证确凿"},
    {Advice::ambition, "密谋叛变"},        {Advice::disloyalty, "人心不附"},
    {Advice::hunger, "百姓存粮将尽"},      {Advice::calamity, "正逢灾变"},
    {Advice::mutiny, "恐将据城自立"},      {Advice::outnumbered, "守军少于四邻之敌"},
    {Advice::undefended, "城中无兵驻守"},  {Advice::doomedArmy, "恐将在野覆没"},
    {Advice::invasion, "守军不敌来犯之敌"}};

// One order sees to all of them.
bool isSettledAtOnce(Advice::Kind kind) {
  return isOneOf(kind, {Advice::strayArmies, Advice::idleArmies, Advice::nothingOnSale, Advice::noGovernor});
}

}  // namespace

std::vector<Advice> getAdvice(Influence faction) {
  Findings found{faction};
  adviseOnWar(found);
  adviseOnAffairs(found);
  adviseOnPeople(found);
  if (const std::size_t rewards = getClaimableTiers(faction.story()).size(); rewards > 0)
    found.lines.push_back({.kind = Advice::rewards,
                           .trouble = fmt::format("{}项奖赏待领", rewards),
                           .remedy = "领取奖赏",
                           .matter = "功业"});
  std::ranges::stable_sort(
      found.lines, {}, [](const Advice& one) { return std::pair(!one.isDanger() && !one.waits.empty(), one.kind); });
  return std::move(found.lines);
}

std::vector<Advice> getBriefAdvice(Influence faction) {
  constexpr std::size_t mostLines = 12;
  std::vector<Advice> all = getAdvice(faction);
  for (const auto& [kind, trouble, remedy] : sharedTroubles) {
    if (all.size() <= mostLines && !isSettledAtOnce(kind)) continue;
    const auto isAlike = [kind = kind](const Advice& one) { return one.kind == kind; };
    const auto count = std::ranges::count_if(all, isAlike);
    if (count < 2) continue;
    const auto first = std::ranges::find_if(all, isAlike);
    first->others = static_cast<int>(count) - 1;
    first->trouble = trouble;
    if (*remedy) first->remedy = remedy;
    all.erase(std::remove_if(first + 1, all.end(), isAlike), all.end());
  }
  return all;
}
