#pragma once
#include "store/records.hpp"

// Events of the realm: processes that are called in their place and do nothing yet.
