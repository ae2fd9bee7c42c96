#include "realm/affairs/dynasty/founding.hpp"

#include <fmt/format.h>

#include "base/text.hpp"
#include "realm/world/faction/codes.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"

namespace {

constexpr double firstMoney = 30000, firstFood = 60000;
constexpr double legibleContrast = 100;  // of 255

double brightnessOf(int colour) { return 0.3 * (colour >> 16) + 0.59 * (colour >> 8 & 0xFF) + 0.11 * (colour & 0xFF); }

void drawFlag(InfluenceRow& faction, Random& random) {
  const int cloth = random.whole(0, 0xFFFFFF);
  int letter = cloth;
  while (std::abs(brightnessOf(letter) - brightnessOf(cloth)) < legibleContrast) letter = random.whole(0, 0xFFFFFF);
  faction.Color = fmt::format("0x{:06x}", cloth);
  faction.TextColor = fmt::format("0x{:06x}", letter);
}

}  // namespace

Influence foundFaction(Hero founder) {
  InfluenceRow faction;
  faction.InfluenceName = founder.FullName();
  faction.FlagName = firstCharacters(faction.InfluenceName, 1);
  faction.LeaderID = founder->ID;
  faction.CultureID = founder->CultureID;
  faction.StyleID = factionRank::chieftain;
  faction.Money = firstMoney;
  faction.Food = firstFood;
  faction.isShow = 1;
  drawFlag(faction, founder.story().random);
  return addInfluence(founder.story(), std::move(faction));
}
