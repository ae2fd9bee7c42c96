#pragma once
#include <string_view>

#include "store/records.hpp"

// The thirteen targets that the player may set his faction for a year, faction->extra.annual_target.

// What the target of that kind, 1 to 13, asks for at its present level; empty for any other kind.
std::string_view getInfluenceAnnualTargetText(Influence faction, int kind);
