#pragma once
#include <span>

#include "builder/frame/build.hpp"

namespace builder {

// Everything that the asset folder is made by.
std::span<const StepEntry> allSteps();

}  // namespace builder
