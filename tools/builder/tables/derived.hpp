// Columns and rows that follow from others, and so are not written down.
#pragma once
#include "builder/land/cells.hpp"
#include "builder/tables/tables.hpp"

namespace builder {

// Sell and Buy of every good, from the work and the materials that go into it.
void setPrices(Rows& goods, const Value& dials);
// The guards of steppe officers ride, or the cavalry that they lead would keep their pace.
void mountSteppeOfficers(Rows& heroes);
// In every seat the ablest and most deserving official who leads no army; a ruler only where he is alone.
void appointGovernors(Tables&);
// A faction begins with the great works whose first place it holds.
void grantGreatWorks(Tables&);
// The measures and the matrix in the scenario's settings, and a row for every tile.
void describeMap(Tables&, const Matrix&);

}  // namespace builder
