#pragma once
#include "builder/frame/step.hpp"

namespace builder {

// The databases under data/ and game/. Nothing is written while any check fails.
void planTables(Step&);
// Help pages, tips and other texts under texts/, and the tables that the program reads for itself under constants/.
void planTexts(Step&);

}  // namespace builder
