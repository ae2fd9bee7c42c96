#include "realm/world/faction/reign.hpp"

#include "base/number_text.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"

namespace {

constexpr double longestReign = 99;

// Beside another emperor, the player counts his own years.
Influence highestOfCulture(const StoryInfo& story, Id culture) {
  Influence highest;
  for (Influence faction : story.influences.all()) {
    if (faction->isShow == 0 || faction->CultureID != culture) continue;
    const int lead = highest ? getInfluenceLevel(highest->StyleID) - getInfluenceLevel(faction->StyleID) : 1;
    if (lead > 0 || (lead == 0 && isInfluence2Player(faction))) highest = faction;
  }
  return highest;
}

ReignTitle reignAt(Influence faction, int rounds) {
  const ReignTitle present{faction->ReignTitle, faction->ReignTitleTime};
  if (!present.title.empty() && present.round <= rounds) return present;
  for (const ReignTitle& earlier : faction->extra.reign_title)
    if (!earlier.title.empty() && earlier.round <= rounds) return earlier;
  return {};
}

}  // namespace

std::string getYear2ReignTitle(const StoryInfo& story, int rounds) {
  const ReignTitle reign = reignAt(highestOfCulture(story, story.player()->CultureID), rounds);
  if (reign.title.empty()) return getChineseYear(getYear(rounds)) + "年";
  const double year = std::min(std::ceil((static_cast<double>(rounds) - reign.round) / roundsPerYear), longestReign);
  return reign.title + (year <= 1 ? "元" : getChineseNumber(toInt(year))) + "年";
}
