// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/map/sheets/chosen_sheets.hpp"
#include "screens/trade/trade_commands.hpp"
#include "screens/trade/trade_places.hpp"

void openBorderMarket(City place) { openPlaceSheet(place, "互市"); }
void openHarbour(City place) { openPlaceSheet(place, "海港"); }
void openShipLine(Action) { notYet("船队"); }
void openCityBusiness(City, Refresh) { notYet("商队"); }
void openCityTradeList(City, Refresh) { notYet("贸易清单"); }
void openBorderTrade(City, Refresh) { notYet("边境互市"); }
void openInfluenceBusiness(City, Refresh) { notYet("国际贸易"); }
