// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/map/sheets/chosen_sheets.hpp"
#include "screens/palace/palace.hpp"

void openPalace(City place) { openPlaceSheet(place, "皇宫"); }
void openExaminationHall(City place) { openPlaceSheet(place, "殿试"); }
