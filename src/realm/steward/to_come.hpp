#pragma once
#include "store/records.hpp"

// Counsellor, ministers and achievements: processes that are called in their place and do nothing yet (realm/to_come.cpp).
