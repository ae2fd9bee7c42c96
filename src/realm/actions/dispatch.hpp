#pragma once
#include "store/records.hpp"

// One running day of a timed process. It may be gone afterwards.
void doAction(Action action);
