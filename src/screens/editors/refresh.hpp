#pragma once
#include <functional>

// Lets the window that opened an editor show what has been changed there. Commands need none: see whenChanged.
using Refresh = std::function<void()>;
