// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/editors/editors.hpp"

void openCityExchange(City, Refresh) { notYet("编辑城池"); }
