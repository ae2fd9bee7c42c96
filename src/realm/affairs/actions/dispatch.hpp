#pragma once
#include "store/records.hpp"

// One running day of a timed process. It may be gone afterwards. A style without a handler stays as it is.
void doAction(Action action);

// Every style that has a handler.
std::vector<Id> getActionStyles();
