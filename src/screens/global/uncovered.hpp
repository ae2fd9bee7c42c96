#pragma once
#include <functional>

#include "stage/node.hpp"

// Calls whenever the last window or message over this window has gone: what it shows may have changed meanwhile.
void whenUncovered(stage::Node& window, std::function<void()> act);
