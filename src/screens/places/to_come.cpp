// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/map/sheets/chosen_sheets.hpp"
#include "screens/places/places.hpp"

void openTown(City place) { openPlaceSheet(place, "村镇事务"); }
void openLandmark(City place) { openPlaceSheet(place, "名胜"); }
void openMine(City place) { openPlaceSheet(place, "矿山"); }
void openAcademy(City place) { openPlaceSheet(place, "学宫"); }
void openBuilding(City place) { openPlaceSheet(place, "城中设施"); }
