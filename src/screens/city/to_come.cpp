// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/city/city_titles.hpp"
#include "screens/city/city_window.hpp"
#include "screens/city/empty_plot.hpp"
#include "screens/map/sheets/chosen_sheets.hpp"

void openCityWindow(City place) { openPlaceSheet(place, "城市政务"); }
void openEmptyPlot(City place) { openPlaceSheet(place, "营建设施"); }
void openCityTitles(std::function<void()> closed) { notYet("城市称号", "今年的称号已经评定。", std::move(closed)); }
