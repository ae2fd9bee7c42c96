#pragma once
#include <functional>

// Lets the window that opened a command show what the command has changed.
using Refresh = std::function<void()>;
