#include "art/figures/figure.hpp"
#include "base/lists.hpp"
#include "builder/pictures/painting.hpp"
#include "builder/pictures/pictures.hpp"

namespace builder {

void planPaintersTables(Step& step) {
  const auto isPaintedInPlay = [](const std::string& table) {
    return !isOneOf(table.substr(0, table.find('/')), {"icons", "scenes", "badges"});
  };
  for (const std::string& name : filesBelow(step.content("art")))
    if (isPaintedInPlay(name)) step.write("art/" + name, readBytes(step.content("art") / name));

  art::figures::readFigures("figures/duellists.txt");  // a slip must stop the build, not a duel
  // Duellists that the game has painted and kept are good for as long as this stays the same.
  Key edition = paintersKey({"figures", "likeness", "people"});
  for (const char* tables : {"figures", "figures/poses", "people"}) edition = withTablesIn(edition, tables);
  step.write("art/figures/edition", edition.hex());
}

}  // namespace builder
