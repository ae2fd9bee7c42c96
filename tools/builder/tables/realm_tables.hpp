// From content/ to the checked rows of all tables.
#pragma once
#include "art/land/geography.hpp"
#include "builder/tables/routes.hpp"

namespace builder {

// What is written, and all that is made from it but the stored routes. Throws at the first source that cannot be used.
Tables makeTables(const Content&, const art::Geography&, const Matrix&);

// Throws all faults that it finds, each with file and line. Later checks rely on earlier ones and wait until those pass.
void checkTables(const Content&, const Tables&, const Matrix&);

}  // namespace builder
