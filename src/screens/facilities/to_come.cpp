// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/facilities/facilities.hpp"
#include "screens/map/sheets/chosen_sheets.hpp"

void openFacility(City place) { openPlaceSheet(place, "设施事务"); }
void openHeadquarters(City place) { openPlaceSheet(place, "大营"); }
void openCamp(City place) { openPlaceSheet(place, "军营"); }
void openArrowTower(City place) { openPlaceSheet(place, "箭楼"); }
