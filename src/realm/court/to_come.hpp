#pragma once
#include "store/records.hpp"

// The emperor's court: processes that are called in their place and do nothing yet (realm/to_come.cpp).
