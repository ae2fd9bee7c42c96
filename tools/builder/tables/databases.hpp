// The rows go through the store's own lists of fields, so that the builder and the game cannot drift apart.
#pragma once
#include "builder/tables/tables.hpp"

namespace builder {

// Tables and columns that the store does not have, values that do not fit their fields, and references to nothing.
void checkAgainstStore(const Content&, const Tables&, Faults&);

// The scenario and the reference database under data/, the four lists under game/.
void writeDatabases(const Tables&, const fs::path& assets);

}  // namespace builder
