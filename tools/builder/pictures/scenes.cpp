/*
 * Plans the scenes with their layers, and the lettering of title and logo. Scenes are first
 * gathered in a map by path, where later tables can still give them further names and cut details
 * from them. Only then does each become a job. The order in planScenes matters: the steppe names
 * are copied from names that the two steps before them have added.
 */
#include <map>

#include "art/lettering/title.hpp"
#include "art/scenes/scene.hpp"
#include "builder/pictures/painting.hpp"
#include "builder/pictures/pictures.hpp"

namespace builder {
namespace {

using Paintings = std::map<std::string, Painting>;  // by their own path

// Each script gives one painting of its own, asked for with an empty layer, and one for each
// layer. They share a key here; addPainting tells them apart by their paths.
void addScenes(Paintings& paintings, const Key& painters, const std::string& table, const std::string& folder) {
  constexpr double kDotsASecond = 1.5e6;
  for (const art::scenes::Script& script : art::scenes::readScripts(table)) {
    const Key key = withRows(painters.text(script.head.text()), script.lines);
    // An estimate from the size of the picture: 1500 by 1000 dots count as one second.
    const double seconds = script.head.number(2) * script.head.number(3) / kDotsASecond;
    const auto add = [&](const std::string& name, const std::string& layer) {
      Painting painting{{folder + name}, key, [=] { return art::scenes::paint(script, layer); }, seconds};
      // emplace leaves an existing entry alone and reports it, so two scenes or layers with the
      // same path stop the build instead of hiding one another.
      if (!paintings.emplace(folder + name, std::move(painting)).second) script.head.fail(name + " is there already");
    };
    add(script.name, "");
    for (const std::string& layer : script.layers) add(layer, layer);
  }
}

// Finds a painting only by the path it was first added under, not by names added later. The
// reference stays good while more paintings are added, as a std::map does not move its entries.
Painting& paintingAt(Paintings& paintings, const art::Row& row, const std::string& path) {
  const auto found = paintings.find(path);
  if (found == paintings.end()) row.fail("no scene is painted as " + path);
  return found->second;
}

// A number names two files: the moving picture and its still twin. Ours are one, which the window lets drift.
void addEventNumbers(Paintings& paintings) {
  for (const art::Row& row : art::readTable("scenes/event_numbers.txt")) {
    Painting& painting = paintingAt(paintings, row, "images/event/" + row[1]);
    for (const char* twin : {"", "v"}) painting.paths.push_back("layouts/event/e" + row[0] + twin);
  }
}

void addOtherNames(Paintings& paintings) {
  for (const art::Row& row : art::readTable("scenes/other_names.txt")) {
    Painting& painting = paintingAt(paintings, row, row[0]);
    // Word 0 is the path of the scene; the words after it are taken as whole paths, with no folder
    // put before them.
    painting.paths.insert(painting.paths.end(), row.words.begin() + 1, row.words.end());
  }
}

// What the steppe sees instead of a scene goes by all of that scene's names.
void addSteppeNames(Paintings& paintings) {
  const std::string ending = "-steppe";
  for (auto& [path, painting] : paintings) {
    if (!path.ends_with(ending)) continue;
    // If images/event/ford also lies at layouts/event/e7, then images/event/ford-steppe gains
    // layouts/event/e7-steppe. The model's own path is skipped below, because the steppe picture
    // already has its counterpart. One without a model keeps the names it has.
    const auto model = paintings.find(path.substr(0, path.size() - ending.size()));
    if (model == paintings.end()) continue;
    for (const std::string& name : model->second.paths)
      if (name != model->first) painting.paths.push_back(name + ending);
  }
}

void addDetails(Paintings& paintings) {
  for (const art::Row& row : art::readTable("scenes/details.txt")) {
    Painting& painting = paintingAt(paintings, row, row[1]);
    const art::P corner{row.number(2), row.number(3)}, size{row.number(4), row.number(5)};
    // addPainting puts only the path of a detail into the key. The row brings in corner and size,
    // so that moving the cut makes a new key.
    painting.key = painting.key.text(row.text());
    painting.offshoots.push_back({row[0], [=](const art::Picture& whole) { return cutOut(whole, corner, size); }});
  }
}

}  // namespace

void planScenes(Step& step) {
  const Key painters = withTablesIn(paintersKey({"scenes", "nature", "figures"}), "figures/poses");
  Paintings paintings;
  for (const std::string& table : art::tablesIn("scenes/events"))
    addScenes(paintings, painters, table, "images/event/");
  addScenes(paintings, painters, "scenes/duels.txt", "layouts/soloscene/");
  addScenes(paintings, painters, "scenes/pages.txt", "images/city/");
  addScenes(paintings, painters, "scenes/places.txt", "images/place/");
  addScenes(paintings, painters, "scenes/halls.txt", "images/hall/");
  addScenes(paintings, painters, "scenes/stories.txt", "images/story/");
  addScenes(paintings, painters, "scenes/cover.txt", "images/cover/");
  addEventNumbers(paintings);
  addOtherNames(paintings);
  addSteppeNames(paintings);
  addDetails(paintings);
  // Comes after the tables of names and details, so a row there that refers to a picture from this
  // table fails.
  addScenes(paintings, painters, "scenes/council.txt", "images/hall/");
  // The paintings are moved out, so the map must not be read after this.
  for (auto& [path, painting] : paintings) addPainting(step, std::move(painting));

  // Lettering has a key of its own, so a change to the scenes does not touch title and logo.
  const Key lettering = paintersKey({"lettering"});
  addPainting(step, {{"images/cover/title"}, lettering, art::lettering::title});
  addPainting(step, {.paths = {"images/logo"}, .key = lettering, .paint = art::lettering::emblem, .quality = 95});
}

}  // namespace builder
