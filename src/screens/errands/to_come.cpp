// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/errands/city_explore.hpp"

void openCityExplore(City, std::function<void()>) { notYet("探索"); }
