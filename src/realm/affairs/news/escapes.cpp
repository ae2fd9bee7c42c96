#include "realm/affairs/news/escapes.hpp"

#include "base/list_text.hpp"
#include "base/lists.hpp"
#include "realm/affairs/life/charges.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/inner_circle.hpp"
#include "realm/world/officer/identity.hpp"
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

// The refuge may have fallen too: those who fled from there are asked about with it.
bool mustAnswer(const StoryInfo& story, const Escape& escape) {
  const City refuge = story.cities[escape.exit_city];
  return !getAnswerable(story, escape).empty() && (story.cities[escape.city] || !escape.army.empty()) &&
         (!refuge || isCity2Player(refuge));
}

void jail(StoryInfo& story, const Escape& escape) {
  const std::vector<Hero> officers = getAnswerable(story, escape);
  if (officers.empty()) return;
  for (Hero hero : officers) arrest(hero, story.cities[escape.city] ? Charge::lostACity : Charge::lostAnArmy);
  addReply(story, news::Alert{getNames(officers) + "已被收监，听候发落。"});
}

news::Confirm askAboutOne(const StoryInfo& story, const Escape& escape) {
  const City lost = story.cities[escape.city], refuge = story.cities[escape.exit_city];
  const std::string defeat = lost ? "据点【" + lost.Name() + "】被敌方攻陷" : "部队【" + escape.army + "】被敌方全歼";
  return {.content = "主公，我方" + defeat + "后，" + getNames(getAnswerable(story, escape)) + "逃回我方" +
                     (refuge ? refuge.Name() : "其他据点") + "，是否将其收监？不收监则官复原位，不予处罚。",
          .answer =
              [escape](StoryInfo& game, bool yes) {
                if (yes) jail(game, escape);
              },
          .yes = "收监",
          .no = "官复原位"};
}

// One word pardons them all; who is called to account answers for his own defeat.
news::Confirm askAboutAll(const StoryInfo& story, const std::vector<Escape>& escapes) {
  std::vector<std::string> defeats;
  std::vector<Hero> officers;
  for (const Escape& escape : escapes) {
    const City lost = story.cities[escape.city];
    addOnce(defeats, "【" + (lost ? lost.Name() : escape.army) + "】");
    for (Hero hero : getAnswerable(story, escape)) addOnce(officers, hero);
  }
  return {.content = "主公，我方" + shortList(defeats, "处") + "兵败，" + getNames(officers) +
                     "逃回。是否逐一问罪？不问罪则官复原位，不予处罚。",
          .answer =
              [escapes](StoryInfo& game, bool yes) {
                if (!yes) return;
                for (auto escape = escapes.rbegin(); escape != escapes.rend(); ++escape)
                  if (auto question = askAboutEscapes(game, {*escape})) addReply(game, std::move(*question));
              },
          .yes = "逐一问罪",
          .no = "官复原位"};
}

}  // namespace

std::optional<news::Confirm> askAboutEscapes(const StoryInfo& story, std::vector<Escape> escapes) {
  std::erase_if(escapes, [&](const Escape& escape) { return !mustAnswer(story, escape); });
  if (escapes.empty()) return {};
  return escapes.size() == 1 ? askAboutOne(story, escapes.front()) : askAboutAll(story, escapes);
}

// In a great realm an army is lost every few days: so many of its cities make one defeat more a common one.
bool isWorthAsking(const StoryInfo& story, const std::vector<Escape>& escapes) {
  constexpr std::size_t citiesPerDefeat = 20;
  return escapes.size() * citiesPerDefeat >= getInfluenceCity(story.player(), Look::mainCity).size() ||
         std::ranges::any_of(escapes, [&](const Escape& escape) {
           return std::ranges::any_of(getAnswerable(story, escape), isProminent);
         });
}
