#include "screens/armies/site_preview.hpp"

#include "realm/throne/army/site_work.hpp"
#include "realm/world/ways/grid.hpp"
#include "screens/map/main_game.hpp"
#include "stage/pieces.hpp"
#include "store/story.hpp"
#include "toolkit/pictures/artworks.hpp"

namespace {

constexpr unsigned silk = 0xF2E3BF;
constexpr unsigned fit = 0x1F6B52, unfit = 0xA8231A;  // malachite and vermilion, as the land is painted

// The land is thickly settled: without these pegs a site would be found by trial alone.
void markSitesAround(stage::Node& end, Army team, MoveCell middle) {
  constexpr int reach = 14;
  constexpr double peg = 16, rim = 2;
  const MoveGrid grid = moveGrid(team.story());
  const double width = grid.cellWidth, height = grid.cellHeight;
  for (int down = -reach; down <= reach; ++down)
    for (int across = -reach; across <= reach; ++across)
      if (const MoveCell cell{middle.x + across, middle.y + down}; grid.contains(cell) && isFitSiteAt(team, cell))
        for (const auto& [colour, size] : {std::pair{silk, peg + 2 * rim}, {fit, peg}})
          end.add(std::make_shared<stage::Shape>(stage::Shape::oval, size, size, colour, .75),
                  across * width - size / 2, down * height - size / 2);
}

}  // namespace

void previewSite(stage::Node& end, Army team) {
  constexpr double width = 170, height = 110;
  const MoveCell cell = moveGrid(team.story()).cellUnder({end.x, end.y});
  const bool isFit = isFitSiteAt(team, cell);
  markSitesAround(end, team, cell);
  end.add(std::make_shared<stage::Shape>(stage::Shape::oval, width, height, isFit ? fit : unfit, .3), -width / 2,
          -height / 2);

  CityRow place;
  City(&place).LookID(team->extra.building_type);
  MapView& view = myMainGame()->scene().view();
  const double scale = view.camera().scale();
  Sprite& picture = end.make<Sprite>(view.album());
  picture.show(placeArtwork(pictureOf(City(&place)), sizeOfThings(scale), scale));
  picture.alpha = isFit ? 1 : .5;
}
