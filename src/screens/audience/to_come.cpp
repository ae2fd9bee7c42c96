// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/audience/audience.hpp"

void openInfluenceMeeting2KingReady(City, Refresh) { notYet("觐见天子"); }
