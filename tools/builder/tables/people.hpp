#pragma once
#include "builder/tables/tables.hpp"

namespace builder {

// The people whom history does not name, so that the scenario holds as many as scenario/people.json says.
// Those of the table `hero` who stand in a place already count towards its officials.
Rows makePeople(const Value& dials, const Tables&);

}  // namespace builder
