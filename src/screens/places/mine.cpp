#include "base/number_text.hpp"
#include "realm/goods/sell_out.hpp"
#include "realm/goods/stocks.hpp"
#include "screens/city/preludes.hpp"
#include "screens/places/place_parts.hpp"
#include "screens/places/places.hpp"

namespace {

PlacePage describeMine(City mine) {
  using namespace placeCommand;
  const CityCommand sellOut = ownersCommand("sell_out", "全部外运", "goods", askToSellOut, [](City place) {
    const City target = getSellOutTarget(place);
    return target ? "运往" + target.Name() + "，运费" + doNumber(getSellOutFee(place), "两") : "本郡无处可运";
  });
  return {.picture = "images/place/mine",
          .figures = {placeFigure::produce(mine),
                      placeFigure::people(mine),
                      placeFigure::land(mine),
                      {"goods", "存货总值", getCitySpeciality2SellValue(mine)}},
          .tabs = {goodsTab(mine), placeFacts(mine)},
          .cards = {funding(), exploring(), officers(), armies(), working(), transferCity(), sellOut, level()},
          .tools = {details(), goods(), mark(mine)},
          .main = sellOut};
}

}  // namespace

void openMine(City place, PlayedGame game) { openPlaceWindow(place, game, describeMine); }
