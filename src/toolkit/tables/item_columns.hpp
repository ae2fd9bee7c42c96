#pragma once
// The columns that all tables of treasures share.
#include "store/records.hpp"
#include "toolkit/tables/column.hpp"

inline constexpr std::size_t everyGain = -1;
// The first of the things that it gives its holder: "统帅+4 武艺+3".
std::string getGainsText(Item item, std::size_t most = everyGain);

namespace itemColumn {
Column<Item> name();
Column<Item> kind();
Column<Item> effect();
}  // namespace itemColumn
