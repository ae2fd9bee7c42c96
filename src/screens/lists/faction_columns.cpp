#include "screens/lists/faction_columns.hpp"

#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/scores.hpp"
#include "screens/factions/faction_information.hpp"
#include "screens/factions/faction_summary.hpp"
#include "stage/theme.hpp"
#include "store/factions.hpp"
#include "toolkit/tables/cells.hpp"

using namespace stage;

namespace factionColumn {

Column<Influence> name() {
  return nameColumn<Influence>("势力", 200, [](Influence faction) {
    TableCell cell = factionCell(faction);
    if (isInfluence2Player(faction)) cell.colour = theme::own;
    return cell;
  });
}

Column<Influence> ruler() {
  return wordColumn<Influence>("君主", 240, [](Influence faction) { return heroCell(faction.Leader()); });
}

Column<Influence> rank() {
  return wordColumn<Influence>("爵位", 150, [](Influence faction) {
    return TableCell{getInfluenceStyleName(faction), 1. * getInfluenceLevel(faction->StyleID)};
  });
}

Column<Influence> tie(Influence seenFrom) {
  return wordColumn<Influence>("关系", 160, [seenFrom](Influence faction) { return tieCell(seenFrom, faction); });
}

Column<Influence> cities() { return countColumn<Influence>("城池", 120, countCities); }

Column<Influence> people() { return countColumn<Influence>("人口", 180, getPeopleCount); }

Column<Influence> troops(const StoryInfo& story) {
  return gauged(countColumn<Influence>("兵力", 180, [](Influence faction) { return getArmyCount(faction); }),
                getAllInfluence2Show(story));
}

Column<Influence> officials() {
  return countColumn<Influence>("官员", 130, [](Influence faction) { return getInfluenceHero(faction).size(); });
}

Column<Influence> fame() { return figureColumn<Influence>("声望", 140, &InfluenceRow::Famous); }

Column<Influence> money() { return countColumn<Influence>("金钱", 180, &InfluenceRow::Money).in("两"); }

Column<Influence> food() { return countColumn<Influence>("粮食", 180, &InfluenceRow::Food).in("石"); }

}  // namespace factionColumn

TableOf<Influence> factionTable(const StoryInfo& story, std::string label,
                                const std::vector<Column<Influence>>& columns) {
  TableOf<Influence> table{.label = std::move(label),
                           .rows = [&story] { return getAllInfluence2Show(story); },
                           .columns = {factionColumn::name(), factionColumn::ruler()},
                           .sorted = 2,
                           .counted = "家",
                           .open = [](Influence faction) { openInfluenceInformation(faction); }};
  table.columns.insert(table.columns.end(), columns.begin(), columns.end());
  return table;
}
