// Whoever builds one of these gives it a header of its own, and takes it out of these two files.
#include "realm/battle/to_come.hpp"

bool chooseTargetAndAttack(Army) { return {}; }
