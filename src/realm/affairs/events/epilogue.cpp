#include "realm/affairs/events/epilogue.hpp"

#include <fmt/format.h>

#include "base/calendar.hpp"
#include "base/lists.hpp"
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

constexpr std::array greatTurns{greatTurn::unity,      greatTurn::throne, greatTurn::heartOfTheRealm,
                                greatTurn::accession,  greatTurn::flight, greatTurn::submission,
                                greatTurn::destruction};

struct Memory {
  const ChronicleRow* entry = nullptr;
  std::size_t turn = 0;  // its place among the great turns; beyond them: mutinies, lost towns
  int later = 0;         // entries of the same turn that came later
  auto rank() const { return std::tuple(turn == greatTurns.size(), later, turn); }
};

// The latest of each turn before the others; what is no great turn only for want of anything else.
std::string tellDeeds(const StoryInfo& story) {
  constexpr std::size_t mostTold = 6;
  std::vector<Memory> memories;
  for (const ChronicleRow& row : story.chronicle) {
    const auto isTold = [&row](const char* turn) { return row.Content.find(turn) != std::string::npos; };
    const std::size_t turn = std::ranges::find_if(greatTurns, isTold) - greatTurns.begin();
    for (Memory& earlier : memories) earlier.later += earlier.turn == turn;
    if (row.GameRounds >= getStartGameRounds(story)) memories.push_back({&row, turn});
  }
  std::ranges::stable_sort(memories, {}, &Memory::rank);
  memories.resize(std::min(mostTold, memories.size()));
  std::vector<std::string> told;
  for (const ChronicleRow& row : story.chronicle) {
    const bool isClosed = row.Content.ends_with("。");
    if (std::ranges::find(memories, &row, &Memory::entry) != memories.end())
      told.push_back(getYearFormation(getYear(row.GameRounds)) + "，" + row.Content + (isClosed ? "" : "。"));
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
