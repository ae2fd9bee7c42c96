/*
 * Turns a landmark into the page that openLandmark hands to the shared place window.
 * describeLandmark reads the place afresh at each call: its name picks the picture, its hidden
 * treasures feed both a figure and the treasure card, and its engineering row supplies the works
 * card. Nothing is kept between calls, so what the player sees is only as new as the last
 * description.
 */
#include "base/number_text.hpp"
#include "realm/affairs/works/upkeep.hpp"
#include "realm/throne/city/administration.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/item/search.hpp"
#include "screens/city/area_lists.hpp"
#include "screens/commands/city_commands.hpp"
#include "screens/places/place_parts.hpp"
#include "screens/places/places.hpp"
#include "store/cities.hpp"
#include "store/story.hpp"
#include "toolkit/global/messages.hpp"

namespace {

// A landmark's name tells what it is, also in a scenario of the player's own. The first row that fits holds.
struct Scenery {
  const char* picture;
  std::vector<std::string_view> words;
};
const Scenery sceneries[] = {
    {"images/place/volcano", {"火", "富士"}},
    {"images/place/snow-peak", {"雪", "昆仑", "不咸", "岷", "积石", "鲜卑", "西王母"}},
    {"images/place/coast", {"海", "之罘", "劳盛", "琅琊", "碣石"}},
    {"images/place/desert", {"堆", "三危", "漠"}},
    {"images/place/grassland", {"原", "祭场", "燕然", "狼居胥", "阴山", "阪泉"}},
    {"images/place/tomb", {"陵", "墓", "虚", "桥山", "九疑"}},
    {"images/place/weir", {"渠", "堰"}},
    {"images/place/gorge", {"门", "溪", "柱", "泽", "江", "巫山", "君山"}},
    {"images/place/terrace", {"台", "丘"}},
    {"images/place/shrine", {"祠", "宫", "庙", "苏涂"}},
    {"images/place/barrier", {"城"}},
    {"images/place/peak", {"泰", "华", "衡", "恒", "太室", "武当", "庐", "黟", "罗浮", "峰"}},
};

// A word may stand anywhere in the name, and the order of the rows settles names that fit several.
// 泰山祠 holds 祠 and 泰, and gets the shrine because that row stands before the peaks. A new row must
// therefore be placed with the words below it in mind.
std::string pictureOfLandmark(const std::string& name) {
  for (const Scenery& scenery : sceneries)
    for (std::string_view word : scenery.words)
      if (name.find(word) != std::string::npos) return scenery.picture;
  return "images/place/ridges";
}

// The engineering row is found by the place's ID; a place without one gives an empty name.
std::string workNameOf(City site) {
  const EngineeringRow* work = getCityEngineering2City(site.story(), site->ID);
  return work ? work->Name : "";
}

// Finished work has nothing left to order, so the tap shows the reason from CityEngineering
// instead of opening the window.
void askAboutWork(City site, PlayedGame game) {
  isEngineeringDone(site) ? alert(CityEngineering{site}.why()) : openCityEngineering(site, game);
}

// Work under way is tested first, so the days left take the place of the name.
std::string workNote(City site) {
  if (isEngineering(site)) return "尚需" + numberText(foretellWorkDays(site)) + "天";
  return workNameOf(site) + (isEngineeringDone(site) ? " 已完工" : "");
}

FactGroup splendourOf(City site) {
  constexpr double greatest = 142;  // with all twenty values at 999
  // The root flattens large sums and the floor of 1 keeps an empty place from showing 0. Values of
  // 60 and 50 add up to 110, whose root 10.5 is rounded up to 11, a share of 11 / 142.
  const double splendour = std::max(1., std::ceil(getMathSQRT(site.DealValue() + site.CultureValue())));
  return {.heading = "胜迹",
          .facts = {{"兴盛", TableCell{.text = numberText(splendour), .share = splendour / greatest}},
                    {"文明", site.CultureValue()},
                    {"宗教", site->ZongJiao}}};
}

PlacePage describeLandmark(City site) {
  const double treasures = double(getHiddenTreasures(site).size());
  const auto advise = [](City place, PlayedGame) { openTreasureSearch(place); };
  // The exploring command stands among the cards and is also the main one; the window drops the
  // card that bears the main command's name.
  return {.picture = pictureOfLandmark(site.Name()),
          .figures = {{"treasure", "未得宝物", treasures},
                      placeFigure::people(site),
                      placeFigure::officials(site),
                      {"army", "部队", double(getCityArmy2Battle(site).size())}},
          .tabs = {placeFacts(site, splendourOf), goodsTab(site)},
          .cards = {placeCommand::exploring(),
                    ownersCommand("city_item", "寻宝人选", "treasure", advise, says("谁能寻得此地之宝"),
                                  says(treasures > 0 ? "" : "此地已无宝物")),
                    placeCommand::funding(),
                    ownersCommand("engineering", "工程", "works", askAboutWork, workNote,
                                  says(isEngineeringEnabled(site) ? "" : "此地未有可修建的工程。")),
                    placeCommand::officers()},
          .tools = {placeCommand::details(), placeCommand::mark(site)},
          .main = placeCommand::exploring()};
}

}  // namespace

void openLandmark(City place, PlayedGame game) { openPlaceWindow(place, game, describeLandmark); }
