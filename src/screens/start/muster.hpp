#pragma once
#include <string>

// For scripts and benchmarks: "Z36 12 武关" puts twelve new armies of that faction, of all kinds of troops, before the
// city. Those who may attack it do. Throws stage::StepFailed.
void muster(const std::string& words);
