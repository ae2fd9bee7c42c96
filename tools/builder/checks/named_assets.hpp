#pragma once
#include "builder/frame/step.hpp"

namespace builder {

// Every picture and sound must exist that is named by a database, a layout, a text in the game's code, or
// content/checks/composed_names.txt. Event pictures are also known by their number: as the last argument of addEvent, or
// as a constant whose name ends in "Picture".
void checkNamedAssets(Step&);

}  // namespace builder
