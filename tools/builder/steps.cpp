/*
 * Holds the table of steps that the asset folder is made by, each with a short name, a description
 * and the function that does its planning. The last entry makes no assets but checks the names of
 * pictures and sounds. A new kind of asset needs its header above and an entry here.
 */
#include "builder/steps.hpp"

#include "builder/checks/named_assets.hpp"
#include "builder/files/copies.hpp"
#include "builder/files/fonts.hpp"
#include "builder/land/map_pictures.hpp"
#include "builder/pictures/pictures.hpp"
#include "builder/sounds/sounds.hpp"
#include "builder/tables/steps.hpp"

namespace builder {

std::span<const StepEntry> allSteps() {
  // Static, because the span that is returned only points at the entries and must outlive this
  // call.
  static const StepEntry steps[] = {
      {"layouts", "the layouts of the windows", planLayouts},
      {"fonts", "the typefaces with their licences", planFonts},
      {"manifest", "the list of the data packages", planManifest},
      {"tables", "the databases of the scenario, its references and the lists", planTables},
      {"texts", "help pages, tips and constants", planTexts},
      {"land", "the tiles of the map, the small map and the realm map", planMapPictures},
      {"scenes", "the cover, events, duel grounds, pages", planScenes},
      {"portraits", "officers and speakers", planPortraits},
      {"icons", "goods, treasures, troops and boats", planIcons},
      {"views", "cities seen from near, their buildings and scrolls", planCityViews},
      {"tactics", "the clips of tactics", planTactics},
      {"badges", "the badges of armies", planBadges},
      {"painters", "the tables for what is painted in play", planPaintersTables},
      {"sounds", "music and effects", planSounds},
      {"names", "checks that every picture and sound that is named exists", checkNamedAssets, true},
  };
  return steps;
}

}  // namespace builder
