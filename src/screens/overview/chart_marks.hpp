#pragma once
// What is written and planted on the realm's chart. It keeps its size at any zoom; what finds no room is left out.
#include <span>

#include "screens/overview/sheet.hpp"
#include "stage/put.hpp"
#include "store/records.hpp"
#include "toolkit/realm_map/realm_names.hpp"

enum class ChartLayer {
  holders,
  flags,
  armies,
  events,
  cityNames,
  districtNames,
  provinceNames,
  provinces,
  roads,
  sights
};
inline constexpr std::size_t chartLayerCount = 10;

// From each main city to its nearest neighbours.
std::vector<ChartRoad> getChartRoads(const StoryInfo& story);

class ChartMarks : public stage::Node {
 public:
  // Of the armies, those of `commander` and of nobody are shown.
  void put(const StoryInfo& story, const RealmPicture& picture, Influence commander,
           const std::function<bool(ChartLayer)>& shows);
  // `corner` is the map point at the upper left of `view`.
  void look(art::P corner, double unitsAPoint, const stage::Box& view);
  Id armyAt(double pixelX, double pixelY) const;

 private:
  // A title lies pale under all else, where least of it is hidden, and only makes room for other titles. What is fixed
  // makes room for nothing. All else gives way to what was planted before it: it steps aside, and where it finds no room
  // it is left out.
  enum Rank { title, fixed, label };
  using Asides = std::vector<MapPoint>;
  struct Mark {
    stage::Node* node;
    MapPoint point;
    Rank rank;
    stage::Box room;  // around its point
    Asides asides;
    Id army;
    bool hasRoom = true;
  };

  stage::Node& plant(MapPoint point, Rank rank, stage::Box room, Asides asides = {{0, 0}}, Id army = {});
  stage::Text& write(MapPoint point, Rank rank, const std::string& words, stage::Lettering as, Asides asides = {{0, 0}},
                     bool upright = false);
  void nameLargeRealm(const StoryInfo& story, const NamePlace& land);
  void nameSmallRealm(const StoryInfo& story, const NamePlace& land);
  void nameProvinces(const StoryInfo& story);
  void nameDistricts(const StoryInfo& story);
  void dotCities(std::span<const City> cities);
  void nameCities(std::span<const City> cities);
  void nameSights(const StoryInfo& story);
  void plantEvents(const StoryInfo& story);
  void plantFlags(const StoryInfo& story);
  void plantArmies(const StoryInfo& story, Influence commander);
  stage::Box roomOf(const Mark& mark, MapPoint aside) const;
  void settle(Mark& mark, const Asides& asides, std::vector<stage::Box>& taken);  // on the first that is free
  void arrange();

  std::vector<Mark> marks_;
  double unitsAPoint_ = 0;
};
