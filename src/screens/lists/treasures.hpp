#pragma once
// The treasures of a realm, and one of them close up.
#include "screens/lists/realm.hpp"
#include "screens/tables/column.hpp"

void openInfluenceItem(Realm realm);
void openShowItem(Item item);

inline constexpr std::size_t everyGain = -1;
// The first of the things that it gives its holder: "统帅+4 武艺+3".
std::string getGainsText(Item item, std::size_t most = everyGain);

namespace itemColumn {
Column<Item> name();
Column<Item> kind();
Column<Item> effect();
}  // namespace itemColumn
