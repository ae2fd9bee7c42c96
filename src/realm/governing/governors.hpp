#pragma once
#include "store/records.hpp"

// When a game begins: a main city of the computer that has no governor gets a newly made one.
void setCityLeader2AI(City city);
