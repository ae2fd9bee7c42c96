#pragma once
#include "store/records.hpp"

// Diplomacy, rank and offices: processes that are called in their place and do nothing yet (realm/to_come.cpp).
