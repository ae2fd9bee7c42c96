#pragma once
// What is written and planted on the realm's chart. It keeps its size at any zoom; what finds no room is left out.
#include "screens/factions/realm_names.hpp"
#include "screens/overview/sheet.hpp"
#include "stage/pieces.hpp"
#include "store/records.hpp"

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
  // Titles lie under all else, and only make room for each other. A region is a label that steps aside, also from flags.
  // So does the name of a small faction, but where nothing is free it stays, and lies under the rest.
  enum Rank { title, name, label, region, always };
  struct Mark {
    stage::Node* node;
    MapPoint point;
    Rank rank;
    stage::Box room;  // around its point
    Id army;
    bool hasRoom = true;
  };

  stage::Node& plant(MapPoint point, Rank rank, stage::Box room, Id army = {});
  void write(MapPoint point, Rank rank, const std::string& words, double size, unsigned colour, double opacity,
             bool upright = false);
  void nameFactions(const StoryInfo& story, const std::vector<NamePlace>& places);
  void nameProvinces(const StoryInfo& story);
  void nameDistricts(const StoryInfo& story);
  void nameCities(const StoryInfo& story);
  void nameSights(const StoryInfo& story);
  void plantEvents(const StoryInfo& story);
  void plantFlags(const StoryInfo& story);
  void plantArmies(const StoryInfo& story, Influence commander);
  void arrange();

  std::vector<Mark> marks_;
  double unitsAPoint_ = 0;
};
