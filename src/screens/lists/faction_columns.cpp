#include "screens/lists/faction_columns.hpp"

#include "realm/faction/faction.hpp"
#include "realm/faction/names.hpp"
#include "realm/faction/scores.hpp"
#include "screens/lists/cells.hpp"
#include "store/factions.hpp"

namespace factionColumn {

Column<Influence> name() { return nameColumn<Influence>("势力", 200, factionCell); }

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

Column<Influence> cities() {
  return countColumn<Influence>("城池", 120,
                                [](Influence faction) { return getInfluenceCity(faction, Look::city).size(); });
}

Column<Influence> people() { return countColumn<Influence>("人口", 180, getPeopleCount); }

Column<Influence> troops() {
  return gauged(countColumn<Influence>("兵力", 180, [](Influence faction) { return getArmyCount(faction); }),
                getAllInfluence2Show(shownStory()));
}

Column<Influence> officials() {
  return countColumn<Influence>("官员", 130, [](Influence faction) { return getInfluenceHero(faction).size(); });
}

Column<Influence> fame() {
  return figureColumn<Influence>("声望", 140, [](Influence faction) { return faction->Famous; });
}

}  // namespace factionColumn
