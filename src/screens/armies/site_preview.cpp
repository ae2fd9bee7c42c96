#include "screens/armies/site_preview.hpp"

#include "realm/army/army.hpp"
#include "realm/orders/site_work.hpp"
#include "realm/ways/grid.hpp"
#include "screens/map/main_game.hpp"
#include "screens/map/markers/artworks.hpp"
#include "stage/pieces.hpp"
#include "store/story.hpp"

void previewSite(stage::Node& end, Army team) {
  constexpr double width = 220, height = 140;
  constexpr unsigned fit = 0x00FF00, unfit = 0xFF0000;
  const bool isFit = isFitSiteAt(team, moveGrid(team.story()).cellUnder({end.x, end.y}));
  end.add(std::make_shared<stage::Shape>(stage::Shape::oval, width, height, isFit ? fit : unfit, .3), -width / 2,
          -height / 2);

  CityRow place;
  place.LookID = Link(team->extra.building_type);
  MapView& view = myMainGame()->scene().view();
  const double scale = view.camera().scale();
  Sprite& picture = end.make<Sprite>(view.album());
  picture.show(placeArtwork(pictureOf(City(&place)), sizeOfThings(scale), scale));
  picture.alpha = isFit ? 1 : .5;
}
