#pragma once
// The picture of one city as it is now. A worker paints it; what was shown before stays until it has come.
#include <optional>

#include "screens/city/sites.hpp"
#include "stage/pieces.hpp"

// Its level, walls, season, flags and buildings.
art::places::City sceneOf(City city, const std::vector<CitySite>& sites);

class CityPainting : public stage::Piece {
 public:
  explicit CityPainting(double width);
  void show(const art::places::Layout& plan, art::places::City scene);
  void expect(const art::places::Layout& plan, art::places::City scene);
  void clear();  // nothing is seen until the next one has come
  void paint(stage::Painter& painter, const stage::View& view) override;

 private:
  struct Print {
    const art::places::Layout* plan = nullptr;
    art::places::City scene;
    std::string name;  // of all that is seen in it
    int pixels = 0;    // across
    std::string key() const;
    cairo_surface_t* operator()() const;
  };
  void fetch(stage::Painter& painter, int pixels);
  void fetchAhead(stage::Painter& painter, int pixels);
  double fadedIn() const;

  std::optional<Print> wanted_, coming_, shown_, before_;
  std::optional<Print> expected_, ahead_;  // to be painted ahead; being painted ahead
  double shownSince_ = 0;
};
