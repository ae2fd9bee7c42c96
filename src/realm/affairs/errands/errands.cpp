#include "realm/affairs/errands/errands.hpp"

#include "realm/affairs/errands/encounters.hpp"
#include "realm/affairs/errands/finds.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/story.hpp"

namespace {

constexpr const char* nothingFound = "主公，臣不才，未能取得任何收获！";

using Step = ErrandYield (*)(Hero, City where);

// Each in turn, until one of them has found a treasure.
news::ErrandResults gather(const std::vector<Hero>& officers, City ground, Step step,
                           news::ErrandResults::Setting setting) {
  news::ErrandResults results{setting};
  for (Hero hero : officers) {
    ErrandYield yield = step(hero, ground ? ground : getCity2Position(hero));
    for (std::string& line : yield.lines) results.lines.push_back({hero->ID, std::move(line)});
    results.found = yield.treasure->ID;
    if (results.found) break;
  }
  return results;
}

// Each of these says whether the player has been told anything.

bool report(StoryInfo& story, news::ErrandResults results, bool showResult) {
  if (results.lines.empty() || (!showResult && !results.found)) return false;
  addInformation(story, std::move(results));
  return true;
}

bool meetSomebody(const std::vector<Hero>& officers, std::string_view scene) {
  return std::ranges::any_of(officers, [scene](Hero hero) { return tryEncounter(hero, scene); });
}

bool bringGold(StoryInfo& story, const std::vector<Hero>& officers, std::string_view scene) {
  for (Hero hero : officers) {
    const double gold = findGold(hero);
    if (gold <= 0) continue;
    addInformation(story, news::Alert{fmt::format("主公，臣不负所托，寻得黄金{}两！", gold), hero->ID});
    meetSomebody(story.random.randomSort(officers), scene);
    return true;
  }
  return false;
}

bool run(StoryInfo& story, Errand errand, const std::vector<Hero>& officers, std::string_view scene, bool showResult,
         City ground) {
  using Results = news::ErrandResults;
  const auto all = [&](Step step, Results::Setting setting) {
    return report(story, gather(officers, ground, step, setting), showResult);
  };
  switch (errand) {
    case Errand::treasure: return all(searchForTreasure, Results::search);
    case Errand::gold: return bringGold(story, officers, scene);
    case Errand::encounter: return meetSomebody(officers, scene);
    case Errand::extortion: return all(extortGoods, Results::market);
    case Errand::visit: return all(visitFacility, Results::workshop);
    case Errand::goods: return all(searchForGoods, Results::market);
  }
  return false;
}

}  // namespace

bool drawFortune(Hero official, City city) {
  const Hero ruler = city.influence().Leader(), counsellor = city.influence().Counsellor();
  const double counsel = counsellor ? counsellor.Intelligence() / 8 : 0;
  const double gifts = isHaveSkill(official, heroSkill::exploration) + isHaveSkill(official, heroSkill::divination);
  const double insight = official.Knowledge() / 2 + 10 * gifts;
  const double trust = ruler ? 50 - getFriendlyDValue(ruler, official) : 0;
  return city.story().random.range(60, 120) < trust + insight + counsel + city->MinZhong / 100;
}

void activeEventAction(Errand errand, const std::vector<Hero>& officers, std::string_view scene, bool showResult,
                       City ground) {
  const std::vector<Hero> present = filtered(officers, [](Hero hero) { return static_cast<bool>(hero); });
  if (present.empty()) return;
  StoryInfo& story = present.front().story();
  const bool isTold = run(story, errand, story.random.randomSort(present), scene, showResult, ground);
  if (!isTold && showResult) addInformation(story, news::Alert{nothingFound, present.front()->ID});
}
