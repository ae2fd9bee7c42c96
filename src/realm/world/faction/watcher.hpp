#pragma once
#include "base/id.hpp"

// Played as this faction, a game is only watched.
inline constexpr Id watcher = "GOD"_id;
