/*
 * Builds a mine's page around one main order, selling out its stock, and passes it to the shared
 * place window. The target city and the fee are worked out while the page is described, so the
 * texts of that order hold until the next description.
 */
#include "base/number_text.hpp"
#include "realm/affairs/trade/sell_out.hpp"
#include "realm/world/goods/stocks.hpp"
#include "screens/city/preludes.hpp"
#include "screens/places/place_parts.hpp"
#include "screens/places/places.hpp"

namespace {

PlacePage describeMine(City mine) {
  using namespace placeCommand;
  const City target = getSellOutTarget(mine);
  // The target is tested before its name is read. With a target, a fee above 0 leaves the reason
  // empty and the order usable; a fee of 0 is taken to mean that nothing is in stock.
  const CityCommand sellOut =
      ownersCommand("sell_out", "全部外运", "goods", askToSellOut,
                    says(target ? "运往" + target.Name() + "，运费" + doNumber(getSellOutFee(mine), "两") : ""),
                    says(!target                   ? "本郡无处可运"
                         : getSellOutFee(mine) > 0 ? ""
                                                   : "没有存货可运"));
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
