#pragma once
// The cells and columns that all tables of officers share.
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/offices.hpp"
#include "toolkit/tables/table_of.hpp"

// His face and name; a faction's flag and name. A dash for nobody.
TableCell heroCell(Hero hero);
TableCell factionCell(Influence faction);

namespace heroColumn {
Column<Hero> name();
Column<Hero> sex();
Column<Hero> attribute(Attribute attribute);  // outstanding values shine
Column<Hero> age();
Column<Hero> loyalty();  // warns of those who may leave
Column<Hero> merit();
Column<Hero> faction();
Column<Hero> identity();
Column<Hero> office();                 // his highest title, or else what he is
Column<Hero> office(OfficeKind kind);  // of another faction's officer only his identity is told, under the civil one
Column<Hero> location();
Column<Hero> birthplace();
Column<Hero> ambition();
Column<Hero> personality();
Column<Hero> quality();
Column<Hero> closeness();  // to his ruler
Column<Hero> commandSize();
Column<Hero> salary();
Column<Hero> opinion();
Column<Hero> family();
Column<Hero> health();
Column<Hero> used();  // whether he has had his task this round
}  // namespace heroColumn

// His full, courtesy and honorary names, for a search.
std::string namesOf(Hero hero);

// Opens the details of one of a list.
void browseOfficers(const std::vector<Hero>& heroes, std::size_t index);

// A table of officers with the usual columns, 筛选, and their details as its main action. Change what differs.
TableOf<Hero> officerTable(std::string label, std::function<std::vector<Hero>()> heroes);
