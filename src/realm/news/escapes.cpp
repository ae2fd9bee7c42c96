/*
 * Builds the question whether officers who fled home after a defeat go to jail, and carries out a
 * yes. Escapes that nobody can answer for are dropped first, then the rest are weighed against the
 * size of the realm and put into words. Who is answerable is worked out afresh from the story each
 * time, so the answer goes by the state of things when it is given.
 */
#include "realm/news/escapes.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/city/place.hpp"
#include "realm/common/questions.hpp"
#include "realm/faction/faction.hpp"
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
    // The faction's leader is never jailed for a defeat, nor is anyone who is dead, hidden,
    // captive or in another's service.
    if (isLive(hero) && hero->isShow > 0 && isStillOurs && !isLeader2Influence(hero)) officers.push_back(hero);
  }
  return officers;
}

// Needs at least one officer. The number includes the one named: three officers give the first
// name and "等3人".
std::string getNames(const std::vector<Hero>& officers) {
  return officers.front().FullName() + (officers.size() > 1 ? fmt::format("等{}人", officers.size()) : "");
}

// The refuge may have fallen too: those who fled from there are asked about with it.
bool mustAnswer(const StoryInfo& story, const Escape& escape) {
  const City refuge = story.cities[escape.exit_city];
  // Something must be known to be lost, a city or a named army, or the question could not say what
  // happened. An escape without a refuge passes; one whose refuge is no longer the player's does
  // not.
  return !getAnswerable(story, escape).empty() && (story.cities[escape.city] || !escape.army.empty()) &&
         (!refuge || isCity2Player(refuge));
}

// An officer who appears in several escapes is counted once, which keeps the number in the texts
// right.
std::vector<Hero> getAnswerable(const StoryInfo& story, const std::vector<Escape>& escapes) {
  std::vector<Hero> officers;
  for (const Escape& escape : escapes)
    for (Hero hero : getAnswerable(story, escape)) addOnce(officers, hero);
  return officers;
}

void jail(StoryInfo& story, const std::vector<Escape>& escapes) {
  // Gathered before the arrests, because the list leaves out prisoners. It can be empty by now
  // even though the question was asked, and getNames needs somebody.
  const std::vector<Hero> officers = getAnswerable(story, escapes);
  if (officers.empty()) return;
  // The charge follows the escape: a lost city weighs before a lost army.
  for (const Escape& escape : escapes)
    for (Hero hero : getAnswerable(story, escape))
      arrest(hero, story.cities[escape.city] ? Charge::lostACity : Charge::lostAnArmy);
  addReply(story, news::Alert{getNames(officers) + "已被收监，听候发落。"});
}

// "据点【宛】、【随】被敌方攻陷，部队【前军】被敌方全歼"
std::string describeDefeats(const StoryInfo& story, const std::vector<Escape>& escapes) {
  // Several escapes can come from one city or army, so each name is entered once.
  std::vector<std::string> cities, armies, defeats;
  for (const Escape& escape : escapes)
    if (const City lost = story.cities[escape.city]) addOnce(cities, "【" + lost.Name() + "】");
    else addOnce(armies, "【" + escape.army + "】");
  if (!cities.empty()) defeats.push_back("据点" + join(cities, "、") + "被敌方攻陷");
  if (!armies.empty()) defeats.push_back("部队" + join(armies, "、") + "被敌方全歼");
  return join(defeats, "，");
}

// Names the refuge only when all fled to the same one. It reads the first escape, so the list must
// not be empty.
std::string describeRefuge(const StoryInfo& story, const std::vector<Escape>& escapes) {
  const City refuge = story.cities[escapes.front().exit_city];
  const bool isOne = std::ranges::all_of(escapes, [&](const Escape& one) { return one.exit_city == refuge->ID; });
  return refuge && isOne ? refuge.Name() : "其他据点";
}

// The lord of a great realm sits in judgement on great defeats: for each so many of his cities it takes one more.
bool isWorthAsking(const StoryInfo& story, const std::vector<Escape>& escapes) {
  constexpr std::size_t citiesPerDefeat = 20;
  // With 20 main cities one defeat is enough; with 21 it takes two, since 1 × 20 falls short, and
  // with 41 three. The test for an empty list also guards a faction without cities, where 0 >= 0
  // would hold.
  return !escapes.empty() &&
         escapes.size() * citiesPerDefeat >= getInfluenceCity(story.player(), Look::mainCity).size();
}

}  // namespace

std::optional<news::Confirm> askAboutEscapes(const StoryInfo& story, std::vector<Escape> escapes) {
  // Must come before the weighing, so that only defeats with somebody to answer for them count.
  std::erase_if(escapes, [&](const Escape& escape) { return !mustAnswer(story, escape); });
  if (!isWorthAsking(story, escapes)) return {};
  const std::string question = fmt::format("主公，我方{}后，{}逃回我方{}，是否将其收监？不收监则官复原位，不予处罚。",
                                           describeDefeats(story, escapes), getNames(getAnswerable(story, escapes)),
                                           describeRefuge(story, escapes));
  return news::Confirm{.content = question,
                       .answer =
                           [escapes](StoryInfo& game, bool yes) {
                             // The callback holds its own copy of the escapes, as it runs after
                             // this function has returned. A no changes nothing: the officers were
                             // never removed from their posts.
                             if (yes) jail(game, escapes);
                           },
                       .yes = "收监",
                       .no = "官复原位"};
}
