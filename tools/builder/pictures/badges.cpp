/*
 * Turns each row of badges/badges.txt into one painting job. Its key joins the painters' code and
 * the pose tables with the words of the row, so an edited row changes the key of its own badge
 * alone.
 */
#include "art/battle/badge.hpp"
#include "builder/pictures/painting.hpp"
#include "builder/pictures/pictures.hpp"

namespace builder {

void planBadges(Step& step) {
  const Key painters = withTablesIn(paintersKey({"battle", "icons", "map", "figures", "nature"}), "figures/poses");
  for (const art::Row& row : art::readTable("badges/badges.txt"))
    addPainting(step, {.paths = {"images/badge/" + row[0]},
                       .key = painters.text(row.text()),
                       .paint = [badge = art::battle::readBadge(row)] { return art::battle::paint(badge); },
                       .seconds = .1,
                       .quality = 92});
}

}  // namespace builder
