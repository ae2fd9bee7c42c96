#pragma once
#include "store/records.hpp"

// Birth, growth, prison and death: processes that are called in their place and do nothing yet (realm/to_come.cpp).
