#pragma once
#include "store/records.hpp"

// The computer's decisions: processes that are called in their place and do nothing yet (realm/to_come.cpp).
