#include "realm/affairs/events/epilogue.hpp"

#include <fmt/format.h>

#include <map>
#include <set>

#include "base/calendar.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "store/factions.hpp"
#include "store/history.hpp"
#include "store/story.hpp"

namespace {

std::string inParagraphs(const std::vector<std::string>& paragraphs) {
  std::string text;
  for (const std::string& paragraph : paragraphs) text += "　　" + paragraph + "\n";
  return text;
}

std::string tellYears(Influence player) {
  const StoryInfo& story = player.story();
  std::vector<std::string> vassals;
  for (Influence other : getAllInfluence2Show(story))
    if (other != player) vassals.push_back(other->InfluenceName);
  const std::string cities = getChineseNumber(toInt(getInfluenceCity(player, Look::mainCity).size()));
  const std::string people = doNumber(getPeopleCount(player));
  std::vector<std::string> told{
      fmt::format("起兵至今，凡{}年。", getChineseNumber(toInt(getPlayerAchievement(story).size())))};
  if (vassals.empty()) {
    told.push_back(fmt::format("天下{}城，生民{}，尽归{}。", cities, people, player->InfluenceName));
  } else {
    told.push_back(fmt::format("{}治下{}城，生民{}。", player->InfluenceName, cities, people));
    told.push_back(join(vassals, "、") + "俯首称臣，岁岁来朝。");
  }
  return inParagraphs(told);
}

// The chronicle keeps sentences: a great turn is known by the word that it is told with. The greatest first.
constexpr std::array greatTurns{greatTurn::unity,      greatTurn::throne, greatTurn::heartOfTheRealm,
                                greatTurn::accession,  greatTurn::flight, greatTurn::submission,
                                greatTurn::destruction};

// Its place among them; beyond all: mutinies, lost towns.
std::size_t getGreatTurn(const ChronicleRow& entry) {
  const auto isTold = [&entry](const char* turn) { return entry.Content.find(turn) != std::string::npos; };
  return std::ranges::find_if(greatTurns, isTold) - greatTurns.begin();
}

// The latest of each turn before the others; what is no great turn only for want of anything else.
std::string tellDeeds(const StoryInfo& story) {
  constexpr std::size_t mostTold = 6;
  const int begin = getStartGameRounds(story);
  const auto entries = story.chronicle.where([begin](const ChronicleRow& row) { return row.GameRounds >= begin; });
  std::array<int, greatTurns.size() + 1> later{};
  std::map<std::tuple<bool, int, std::size_t>, std::size_t> byWorth;
  for (std::size_t i = entries.size(); i-- > 0;) {
    const std::size_t turn = getGreatTurn(*entries[i]);
    byWorth[{turn == greatTurns.size(), later[turn]++, turn}] = i;
  }
  std::set<std::size_t> chosen;  // in the order of the years
  for (const auto& [worth, i] : byWorth)
    if (chosen.size() < mostTold) chosen.insert(i);
  std::vector<std::string> told;
  for (std::size_t i : chosen) {
    const auto& [round, deed] = *entries[i];
    told.push_back(getYearFormation(getYear(round)) + "，" + deed + (deed.ends_with("。") ? "" : "。"));
  }
  return inParagraphs(told);
}

// His merit by the time that he has served: a lord who bowed last year has not come all the way with him.
double getMeritOnTheWay(Hero hero) {
  const std::vector<ServiceEntry>& service = hero->extra.influence;
  const int joined = service.empty() ? hero->BirthRound : service.back().r;  // none: he was born into it
  return hero->Credit * (hero.story().round() - joined);
}

std::string tellCompanions(Influence player) {
  constexpr std::size_t mostNamed = 12;
  std::vector<std::string> names;
  for (Hero hero : fittestFirst(getFreeOfficers(player), getMeritOnTheWay))
    if (!isLeader2Influence(hero) && names.size() < mostNamed) names.push_back(hero.FullName());
  std::vector<std::string> told;
  if (!names.empty()) told = {"功劳最著者：", join(names, "、") + "。"};
  told.push_back("没能走到今日的人，史官也都记下了。");
  return inParagraphs(told);
}

}  // namespace

news::Epilogue tellEpilogue(Influence player, const std::string& title, const EventScript& ending) {
  return {.title = title,
          .music = ending.music,
          .pages = {{"止戈", ending.movie, inParagraphs({ending.content})},
                    {"岁月", "images/event/homecoming", tellYears(player)},
                    {"青史", "images/event/archives", tellDeeds(player.story())},
                    {"同袍", "images/event/oath", tellCompanions(player)}}};
}
