#pragma once
#include "store/records.hpp"

// Governors, facilities and works: processes that are called in their place and do nothing yet (realm/to_come.cpp).
