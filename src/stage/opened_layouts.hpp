#pragma once
#include <set>
#include <string>

namespace stage {

// The layouts that this run has read, by name. All tests together must open every one.
std::set<std::string>& openedLayouts();

}  // namespace stage
