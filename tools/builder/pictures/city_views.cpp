/*
 * Plans the pictures of city views, of single buildings at rest and at work, and of scrolls. A
 * view's key takes in its own row and the plan of its layout, so a changed plan touches only the
 * views that use it. Views and buildings also depend on the table of building codes; scrolls do
 * not.
 */
#include "art/places/city.hpp"
#include "art/places/scroll.hpp"
#include "builder/pictures/painting.hpp"
#include "builder/pictures/pictures.hpp"

namespace builder {
namespace {

using namespace art::places;

void addViews(Step& step, const Key& painters) {
  for (const art::Row& row : art::readTable("cities/views.txt")) {
    const View view = readView(row);
    const bool founded = view.name.starts_with("city-");
    const auto plan = art::readTable("cities/plans/" + view.layout->name + ".txt");
    addPainting(step, {.paths = {(founded ? "layouts/cityview6/" : "layouts/cityview/") + view.name},
                       .key = withRows(painters.text(row.text()), plan),
                       .paint = [view] { return paint(*view.layout, view.city); },
                       .seconds = .7});
  }
}

void addBuildings(Step& step, const Key& painters) {
  for (const Building& building : buildings())
    for (const bool inWork : {false, true}) {
      // The paths are gathered below, one for each look that this very building draws, compared by
      // address. At least one look must match, since addPainting names the job after the first
      // path.
      Painting painting{{}, painters, [&building, inWork] { return paint(building, {}, inWork); }, .01, 90};
      for (const auto& [look, drawn] : buildingsByLook())
        if (drawn == &building) painting.paths.push_back("layouts/attached/" + look + (inWork ? "-work" : ""));
      addPainting(step, std::move(painting));
    }
}

}  // namespace

void planCityViews(Step& step) {
  const Key painters = paintersKey({"places", "nature"});
  const Key withBuildings = withRows(painters, art::readTable("buildings/codes.txt"));
  addViews(step, withBuildings);
  addBuildings(step, withBuildings);
  for (const Scroll& scroll : scrolls())
    addPainting(step, {{std::string("images/city/scroll-") + scroll.kind}, painters, [&] { return paint(scroll); }});
}

}  // namespace builder
