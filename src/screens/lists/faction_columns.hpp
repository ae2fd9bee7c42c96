#pragma once
// The columns that all tables of factions share.
#include "store/records.hpp"
#include "toolkit/tables/column.hpp"
#include "toolkit/tables/table_of.hpp"

namespace factionColumn {
Column<Influence> name();
Column<Influence> ruler();
Column<Influence> rank();
Column<Influence> tie(Influence seenFrom);
Column<Influence> cities();
Column<Influence> people();
Column<Influence> troops(const StoryInfo& story);  // with a gauge against the strongest
Column<Influence> officials();
Column<Influence> fame();
Column<Influence> money();
Column<Influence> food();
}  // namespace factionColumn

// All factions in play: name, ruler, then these columns, sorted by the first of them. A row opens its faction.
TableOf<Influence> factionTable(const StoryInfo& story, std::string label,
                                const std::vector<Column<Influence>>& columns);
