#pragma once
#include "store/records.hpp"

// Battle on the map: processes that are called in their place and do nothing yet (realm/to_come.cpp).
