#include "store/history.hpp"

#include "store/kinds.hpp"
#include "store/turn_state.hpp"

namespace {

template <class R> std::vector<const R*> newestFirst(const List<R>& table) {
  auto rows = table.where([](const R&) { return true; });
  std::ranges::stable_sort(rows, std::greater(), &R::GameRounds);
  return rows;
}

template <class R> void replaceDated(List<R>& table, R row, int date) {
  row.GameRounds = date;
  const auto rows = table.editAll();
  if (const auto old = std::ranges::find(rows, date, &R::GameRounds); old != rows.end()) *old = row;
  else table.add(row);
}

}  // namespace

void RealmShare::fields(Fields& f) {
  using Self = RealmShare;
  F(influence_id), F(influence_name), F(color), F(citys), F(areas);
}

std::vector<const StatisticsRow*> getInformationStatistic(const StoryInfo& story) {
  return newestFirst(story.statistics);
}

void addInformationStatistic(StoryInfo& story, StatisticsRow figures) {
  replaceDated(story.statistics, figures, story.round());
}

std::vector<const AchievementRow*> getPlayerAchievement(const StoryInfo& story) {
  return newestFirst(story.achievements);
}

const AchievementRow* getPlayerAchievementByRound(const StoryInfo& story, int year) {
  const auto found = std::ranges::find(story.achievements, year, &AchievementRow::GameRounds);
  return found == story.achievements.end() ? nullptr : &*found;
}

void addPlayerAchievement(StoryInfo& story, AchievementRow figures) {
  replaceDated(story.achievements, figures, story.date().year());
}

void addThumbVicissitude(StoryInfo& story, Json content) {
  constexpr int keptMonthly = 10 * roundsPerYear;
  constexpr int lastMonth = 11;
  story.realmMaps.removeIf([&](const RealmMapRow& snapshot) {
    return snapshot.GameRounds < story.round() - keptMonthly && getMonth(snapshot.GameRounds) != lastMonth;
  });
  story.realmMaps.add({story.round(), std::move(content)});
}

void addInformationVicissitude(StoryInfo& story, std::string content) {
  story.chronicle.add({story.round(), std::move(content)});
}

void addInfluenceDevelopment(StoryInfo& story, Json content) {
  int lastNumber = 0;
  for (const DevelopmentRow& row : story.developments) lastNumber = std::max(lastNumber, row.ID);
  story.developments.add({toInt(lastNumber + 1.0), story.round(), std::move(content)});
}
