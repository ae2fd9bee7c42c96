#pragma once
// A city or a town from near, with its buildings and building ground, by day and by night. As a part of a window:
//
//   cityViewIn(piece<Holder>("city_view")).show(city, game);
#include "screens/city/city_painting.hpp"
#include "toolkit/global/played_game.hpp"

class CityView : public stage::Holder {
 public:
  // The painting takes the whole width; of a lower view the foreground is cut off.
  CityView(double w, double h);
  // Again after every change. Only the owner may tap its sites; `refresh` runs when he has built.
  void show(City city, PlayedGame game);
  void expect(City next);      // paints it ahead, when there is nothing else to paint
  void rest();                 // while it is out of sight: the hour stands still
  bool isShowBuilding = true;  // false: the painting alone, and nothing to tap

 private:
  void putSites(City city, const std::vector<CitySite>& sites, PlayedGame game);
  void awaitTurnOfDay();
  void turnDay();

  stage::Node* sheet_;
  stage::Picture* standIn_;
  CityPainting *day_, *night_;
  stage::Node* sites_;
  Id shown_;
  bool isNight_ = false;
  int timer_ = 0;  // 0: the hours do not pass
};

// The view that fills a holder; made by the first call.
CityView& cityViewIn(stage::Holder& holder);
