#include "realm/world/faction/names.hpp"

#include <algorithm>
#include <cmath>

#include "base/text.hpp"
#include "realm/world/faction/codes.hpp"
#include "store/story.hpp"

namespace {

// As the eye weighs red, green and blue: 0 for black to 1 for white.
double getBrightness(std::string_view colour) {
  constexpr std::array weights{.2126, .7152, .0722};
  double brightness = 0;
  for (std::size_t i = 0; i < weights.size(); ++i) {
    const std::string shade(colour.substr(2 + 2 * i, 2));
    brightness += weights[i] * std::pow(std::stoi(shade, nullptr, 16) / 255., 2.2);
  }
  return brightness;
}

// Not where the words speak of another man's lord: 你主公, 我家主公, 换个主公.
std::string addressedAs(const std::string& title, const std::string& words) {
  constexpr std::string_view lord = "主公";
  const auto isAnothers = [&](std::size_t at) {
    const std::string_view before = std::string_view(words).substr(0, at);
    return std::ranges::any_of(std::array{"你", "的", "家", "个", "过"},
                               [before](const char* word) { return before.ends_with(word); });
  };
  std::string said;
  std::size_t told = 0;
  for (std::size_t at = 0; (at = words.find(lord, at)) != std::string::npos; at += lord.size()) {
    if (isAnothers(at)) continue;
    said.append(words, told, at - told).append(title);
    told = at + lord.size();
  }
  return said.append(words, told);
}

}  // namespace

const std::array<std::string_view, 16> COLOR_FLAG{
    "0xFF0000", "0x00FF00", "0x0000FF", "0xFFFF00", "0x00FFFF", "0xFF00FF", "0x663300", "0x000000",
    "0x990000", "0x006600", "0x0066CC", "0xCC9900", "0x9999FF", "0xFF99CC", "0x666633", "0xFF6633"};

const std::array<std::string_view, 16> COLOR_TEXT = [] {
  auto colours = COLOR_FLAG;
  colours[13] = "0xFFFFFF";  // white reads better than pink
  return colours;
}();

bool canBeReadOn(std::string_view flag, std::string_view text) {
  constexpr double glare = .05, clearly = 4.5;
  const auto [dark, light] = std::minmax({getBrightness(flag), getBrightness(text)});
  return (light + glare) / (dark + glare) >= clearly;
}

int getIndex2Culture(Influence faction) {
  if (!faction.story().reference.culture.has(faction->CultureID)) return 0;
  return std::max(0, faction->CultureID.number() - 1);
}

std::string nameIn(Influence faction, const std::string& names) {
  const std::string own = partAt(names, getIndex2Culture(faction));
  return own.empty() ? partAt(names, 0) : own;
}

std::string getInfluenceCulture(Influence faction) {
  return faction.story().reference.culture[faction->CultureID].Name;
}

bool isOfHeartland(Influence faction) { return faction && faction->CultureID == cultureCode::heartland; }

bool isKingOrEmperor(Influence faction) {
  return faction->StyleID == factionRank::emperor || faction->StyleID == factionRank::king;
}

std::string getRankName(Influence faction, Id rank) {
  return partAt(faction.story().reference.influence_style[rank].Style, getIndex2Culture(faction));
}

std::string getInfluenceStyleName(Influence faction) { return getRankName(faction, faction->StyleID); }

std::string getConfermentName(Influence faction, Id office) {
  return nameIn(faction, faction.story().reference.influence_offical[office].Offical);
}

std::string saidTo(Influence lord, std::string words) {
  if (!lord) return words;
  if (isOfHeartland(lord)) {
    if (lord->StyleID == factionRank::emperor) return addressedAs("陛下", words);
    words = ReplaceAll(words, "陛下", "主公");
    return isOneOf(lord->StyleID, {factionRank::king, factionRank::prince}) ? addressedAs("大王", words) : words;
  }
  const std::string title = getInfluenceStyleName(lord).ends_with("单于") ? "大单于" : "大王";
  words = ReplaceAll(ReplaceAll(words, "主人，", "主公，"), "陛下", title);
  return addressedAs(title, words);
}

Id getInfluenceLevelID(int level) { return Id("S" + std::to_string(level)); }

int getInfluenceLevel(Id rank) {
  const int level = rank.number();
  return level >= 1 && level <= 12 && rank == getInfluenceLevelID(level) ? level : -1;
}
