#include "store/factions.hpp"

std::vector<Influence> getAllInfluence2Show(const StoryInfo& story) {
  return story.influences.where([](Influence faction) { return faction->isShow > 0; });
}

Influence addInfluence(StoryInfo& story, InfluenceRow row) {
  if (!row.ID) row.ID = story.freshId(story.influences, "C");
  return story.influences.add(std::move(row));
}

static const LeagueRow& neutralLeague() {
  static const LeagueRow neutral = [] {
    LeagueRow row;
    row.Friendly = neutralFriendly;
    return row;
  }();
  return neutral;
}

League findLeague(const StoryInfo& story, Id first, Id second) {
  if (!first || !second || first == second) return {};
  return story.pairLeagues.first(pairOf(first, second));
}

const LeagueRow& readLeague(const StoryInfo& story, Id first, Id second) {
  const League league = findLeague(story, first, second);
  return league ? *league : neutralLeague();
}

League getInfluenceLeague(StoryInfo& story, Id first, Id second) {
  if (!first || !second || first == second) return {};
  if (const League known = findLeague(story, first, second)) return known;
  LeagueRow row = neutralLeague();
  row.ID = Id(first.text() + second.text());
  if (story.leagues.has(row.ID)) row.ID = story.freshId(story.leagues, row.ID.text());  // as "1" "12" and "11" "2"
  League(&row).between(first, second);
  return story.leagues.add(std::move(row));
}

void setInfluenceLeague(League league, int isLeague, int beginRound, int rounds, double friendlyChange) {
  league.edit().isLeague = isLeague;
  league.edit().BeginRound = beginRound;
  league.edit().Rounds = rounds;
  setInfluenceLeagueFriendly(league, friendlyChange);
}

void setInfluenceLeagueFriendly(League league, double change) { league.edit().Friendly += std::trunc(change); }

void clearInfluenceLeague(StoryInfo& story, Id faction) {
  for (League league : story.influenceLeagues.of(faction)) story.leagues.remove(league);
}
