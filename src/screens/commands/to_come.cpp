// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/commands/money_commands.hpp"

void openCityAction2Attached(City, City, Refresh) { notYet("村镇事务"); }
