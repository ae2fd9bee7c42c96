#pragma once
#include "store/records.hpp"

// Caravans, ships and trading houses: processes that are called in their place and do nothing yet (realm/to_come.cpp).
