#pragma once
// The columns that all tables of factions share.
#include "screens/tables/column.hpp"
#include "store/records.hpp"

namespace factionColumn {
Column<Influence> name();
Column<Influence> ruler();
Column<Influence> rank();
Column<Influence> tie(Influence seenFrom);
Column<Influence> cities();
Column<Influence> people();
Column<Influence> troops();  // with a gauge against the strongest
Column<Influence> officials();
Column<Influence> fame();
}  // namespace factionColumn
