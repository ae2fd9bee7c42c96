#include "screens/lists/statistics.hpp"

#include "base/lists.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/scores.hpp"
#include "screens/lists/faction_columns.hpp"
#include "store/cities.hpp"
#include "store/factions.hpp"
#include "store/history.hpp"
#include "store/officers.hpp"
#include "store/story.hpp"
#include "toolkit/tables/cells.hpp"

namespace {

TableOf<Influence> rivalTable(const StoryInfo& story) {
  using namespace factionColumn;
  auto table =
      factionTable(story, "诸侯", {rank(), cities(), officials(), people(), troops(story), money(), food(), fame()});
  table.sorted = 5;
  return table;
}

TableOf<const AchievementRow*> yearTable(const StoryInfo& story) {
  using Row = AchievementRow;
  using Year = const Row*;
  constexpr double narrow = 105, wide = 165;
  constexpr struct {
    const char* label;
    double Row::*figure;
    double width;
    double Row::*shared = nullptr;  // among how many
  } figures[] = {{"人口", &Row::People, wide},
                 {"兵力", &Row::Soldier, wide},
                 {"人均攻击", &Row::Attack, wide, &Row::Soldier},
                 {"声望", &Row::Famous, narrow},
                 {"官员", &Row::Offical, narrow},
                 {"均龄", &Row::AverageAge, narrow},
                 {"功绩", &Row::Credit, wide},
                 {"亲族", &Row::Family, narrow},
                 {"治理", &Row::AverageManagement, narrow},
                 {"文化", &Row::AverageCulture, narrow},
                 {"得粮", &Row::Food, wide},
                 {"征兵", &Row::Recruit, wide},
                 {"商利", &Row::Business, wide}};
  const auto name = [](Year year) { return TableCell{getYearFormation(year->GameRounds), 1. * year->GameRounds}; };
  TableOf<Year> table{.label = "历年国力",
                      .rows = [&story] { return getPlayerAchievement(story); },
                      .columns = {nameColumn<Year>("年份", 200, name)},
                      .counted = "年",
                      .empty = "尚无记录"};
  for (const auto& [label, figure, width, shared] : figures)
    table.columns.push_back(figureColumn<Year>(label, width, [figure = figure, shared = shared](Year year) {
      return countCell(shared ? ratio(year->*figure, year->*shared) : year->*figure);
    }));
  return table;
}

TableOf<Hero> battleTable(const StoryInfo& story) {
  const auto veterans = [&story] {
    const auto hasFought = [](Hero hero) {
      return hero->extra.battle_days + hero->extra.solo_win + hero->extra.solo_lost > 0;
    };
    return filtered(story.player() ? getInfluenceHero(story.player()) : getAllHero(story), hasFought);
  };
  constexpr std::pair<const char*, Mark HeroExtra::*> deeds[] = {
      {"征战天数", &HeroExtra::battle_days},      {"歼敌部队", &HeroExtra::annihiation_army},
      {"攻克据点", &HeroExtra::annihiation_city}, {"被歼", &HeroExtra::be_annihiation},
      {"撤退", &HeroExtra::retreat_count},        {"单挑胜", &HeroExtra::solo_win},
      {"单挑负", &HeroExtra::solo_lost}};
  auto table = officerTable("将领战绩", veterans);
  table.columns = {heroColumn::name()};
  for (const auto& [label, member] : deeds)
    table.columns.push_back(
        countColumn<Hero>(label, 170, [deed = member](Hero hero) -> double { return hero->extra.*deed; }));
  table.sorted = 1;
  table.empty = "尚无将领出战";
  return table;
}

TableOf<ChronicleRow> chronicleTable(const StoryInfo& story) {
  const auto latestFirst = [&story] {
    return std::vector(std::make_reverse_iterator(story.chronicle.end()),
                       std::make_reverse_iterator(story.chronicle.begin()));
  };
  const auto date = [](const ChronicleRow& row) { return TableCell{dateText(row.GameRounds), 1. * row.GameRounds}; };
  return {.label = "大事记",
          .rows = latestFirst,
          .columns = {wordColumn<ChronicleRow>("日期", 340, date),
                      wordColumn<ChronicleRow>("事件", 1400, &ChronicleRow::Content)},
          .counted = "条",
          .empty = "史官尚未落笔"};
}

}  // namespace

std::vector<KeyFigure> realmFigures(const StoryInfo& story) {
  const std::vector<Influence> factions = getAllInfluence2Show(story);
  return {{"realm", "诸侯", static_cast<double>(factions.size()), "家"},
          {"city", "天下城池", static_cast<double>(getAllCity(story, Look::mainCity).size()), "座"},
          {"people", "诸侯治下人口", sumOf(factions, getPeopleCount), "人"},
          {"men", "诸侯兵力", sumOf(factions, [](Influence faction) { return getArmyCount(faction); }), "人"}};
}

void openInformationStatistics(const StoryInfo& story) {
  std::vector<TableTab> tabs{rivalTable(story), battleTable(story), chronicleTable(story)};
  if (story.player()) tabs.insert(tabs.begin() + 1, yearTable(story));
  openTable({.title = "情报", .tabs = std::move(tabs), .note = dateText(story.round()), .figures = [&story] {
               return realmFigures(story);
             }});
}
