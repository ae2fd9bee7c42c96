#pragma once
// Treasures: a faction's list, and one of them close up.
#include "screens/tables/column.hpp"
#include "store/records.hpp"

// Without a faction: all that have an owner.
void openInfluenceItem(Influence faction);
void openShowItem(Item item);

inline constexpr std::size_t everyGain = -1;
// The first of the things that it gives its holder: "统帅+4 武艺+3".
std::string getGainsText(Item item, std::size_t most = everyGain);

namespace itemColumn {
Column<Item> name();
Column<Item> kind();
Column<Item> effect();
}  // namespace itemColumn
