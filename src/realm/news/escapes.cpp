#include "realm/news/escapes.hpp"

#include "realm/city/place.hpp"
#include "realm/common/questions.hpp"
#include "realm/officer/charges.hpp"
#include "realm/officer/identity.hpp"
#include "store/story.hpp"

namespace {

std::vector<Hero> getAnswerable(const StoryInfo& story, const Escape& escape) {
  std::vector<Hero> officers;
  for (Id id : escape.hero) {
    const Hero hero = story.heroes[id];
    // The city that took him in may have fallen in its turn.
    const bool isStillOurs = isHero2Player(hero) && !isPrisoner(hero);
    if (isLive(hero) && hero->isShow > 0 && isStillOurs && !isLeader2Influence(hero)) officers.push_back(hero);
  }
  return officers;
}

std::string getNames(const std::vector<Hero>& officers) {
  return officers.front().FullName() + (officers.size() > 1 ? fmt::format("等{}人", officers.size()) : "");
}

void jail(StoryInfo& story, const Escape& escape) {
  const std::vector<Hero> officers = getAnswerable(story, escape);
  if (officers.empty()) return;
  for (Hero hero : officers) arrest(hero, story.cities[escape.city] ? Charge::lostACity : Charge::lostAnArmy);
  addReply(story, news::Alert{getNames(officers) + "已被收监，听候发落。"});
}

}  // namespace

std::optional<news::Confirm> askAboutEscape(const StoryInfo& story, const Escape& escape) {
  const std::vector<Hero> officers = getAnswerable(story, escape);
  const City lost = story.cities[escape.city], refuge = story.cities[escape.exit_city];
  // When the refuge has fallen too, those who fled from there are asked about with it.
  if (officers.empty() || (!lost && escape.army.empty()) || (refuge && !isCity2Player(refuge))) return {};
  const std::string defeat = lost ? "据点【" + lost.Name() + "】被敌方攻陷" : "部队【" + escape.army + "】被敌方全歼";
  return news::Confirm{
      .content = fmt::format("主公，我方{}后，{}逃回我方{}，是否将其收监？不收监则官复原位，不予处罚。", defeat,
                             getNames(officers), refuge ? refuge.Name() : "其他据点"),
      .answer =
          [escape](StoryInfo& game, bool yes) {
            if (yes) jail(game, escape);
          },
      .yes = "收监",
      .no = "官复原位"};
}
