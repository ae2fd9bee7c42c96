#pragma once
// A still part of the realm map that tells of cities, where RealmView tells of factions. Workers paint it.
#include <functional>
#include <vector>

#include "stage/pieces.hpp"
#include "store/map_point.hpp"
#include "store/records.hpp"

class TerritoryView : public stage::Piece {
 public:
  struct Subject {
    std::vector<City> coloured;            // each in its holder's colour; only these take taps
    std::vector<City> lit;                 // the others are pale; none: all are lit
    std::vector<City> framed;              // the view closes in on their districts; none: it shows all the realm
    std::vector<City> named;               // the most important first: a name that finds no room is left out
    std::optional<MapPoint> pin;           // the view closes in on this instead
    std::optional<unsigned> othersColour;  // of all holders but the player, in place of their own
  };

  // Stays empty in a scenario without a realm map.
  TerritoryView(double w, double h, const StoryInfo& story, Subject subject);

  std::function<void(City)> tapped;

  void paint(stage::Painter& painter, const stage::View& view) override;

 private:
  void frame();
  void putNames();
  void putPin(MapPoint point);
  void tap(const stage::Event& event);
  MapPoint toUnits(MapPoint point) const;

  const StoryInfo& story_;
  const Subject subject_;
  std::shared_ptr<const struct TerritoryPainting> painting_;  // none until the districts have been read
  stage::Node& marks_;
};

// Fills a holder with such a view, in place of what it held.
TerritoryView& putTerritoryView(stage::Holder& holder, const StoryInfo& story, TerritoryView::Subject subject);
