#include "realm/diplomacy/fief.hpp"

#include "base/lists.hpp"
#include "realm/faction/codes.hpp"

std::string whyNoFief(Influence faction) {
  using namespace factionRank;
  constexpr double leastFame = 500;
  if (isOneOf(faction->StyleID, {emperor, king, prince, duke}) && faction->Famous > leastFame) return "";
  return "主公，目前您的势力规模尚不足以执行赐地封侯。（势力规模为帝皇、国、公、侯，势力声望500以上）";
}
