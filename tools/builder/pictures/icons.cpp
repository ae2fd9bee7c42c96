/*
 * Plans one picture for each row of the tables under icons. The group of a recipe chooses the
 * folder, and whether the recipe is modelled chooses between a narrow key and a wider one that
 * also covers scenes, figures and their poses. A change to a figure thus leaves the keys of the
 * other icons alone.
 */
#include <map>

#include "art/icons/icon.hpp"
#include "builder/pictures/painting.hpp"
#include "builder/pictures/pictures.hpp"

namespace builder {

void planIcons(Step& step) {
  static const std::map<std::string, std::string> folders = {{"goods", "images/speciality/"},
                                                             {"treasure", "images/items/"},
                                                             {"troop", "images/armystyle/"},
                                                             {"boat", "images/boat/"},
                                                             {"title", "images/citytitle/"}};
  constexpr double kZoom = 1.5;
  // The zoom is set here and not in the painters' code, so it must enter the key by itself;
  // withModels grows from this key and has it too.
  const Key painters = paintersKey({"icons"}).number(kZoom);
  const Key withModels =
      withTablesIn(painters.key(paintersKey({"map", "scenes", "figures", "nature"})), "figures/poses");
  for (const std::string& table : art::tablesIn("icons"))
    for (const art::Row& row : art::readTable(table)) {
      const art::icons::Recipe recipe = art::icons::readRecipe(row);
      if (!folders.contains(recipe.group)) row.fail("no icons are kept as " + recipe.group);
      addPainting(step, {.paths = {folders.at(recipe.group) + recipe.name},
                         .key = (recipe.isModelled() ? withModels : painters).text(row.text()),
                         .paint = [recipe] { return art::icons::paint(recipe, kZoom); },
                         .seconds = .01,
                         .quality = 92});
    }
}

}  // namespace builder
