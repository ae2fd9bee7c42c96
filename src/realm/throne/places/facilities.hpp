#pragma once
// What each kind of facility can be told to do.
#include "realm/throne/orders/order.hpp"

// A warehouse hands a fifth of each of its goods to a city nearby.
struct WarehouseRelease {
  City city, target;

  std::string question() const;
  std::string why() const;
  std::string apply() const;
};

// Once a season a workshop takes up a new good; a lumber yard only one that is made of timber.
struct SpecialityIntroduction {
  City city;
  Id good;

  std::vector<Id> goods() const;
  std::string question() const;
  std::string why() const;
  std::string apply() const;
};

// The styles of the goods whose making a faction can concentrate in one workshop, and those that are still free.
const std::vector<Id>& getStrengthStyles();
std::vector<Id> getStrengthCandidates(Influence faction);

// Once a round an arsenal makes goods of the faction over into others of their style, value for value.
struct GoodsReconstruction {
  City city;
  Id from, to;
  double count = 0;

  double capacity() const;
  Stock sources() const;
  std::vector<Id> results() const;
  double mostCount() const;
  double yield() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

struct ShipyardOrder {
  static constexpr double mostShips = 100;
  City city;
  Id ship;
  double count = 0;

  Stock offers() const;  // each kind with its price
  bool isBusy() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// Once a month a shrine divines where a treasure lies in the cities around it.
struct Divined {
  Item treasure;
  double shortfall = 0;  // below 0: within its reach
};
double getDetectionValue(City shrine);
std::vector<Divined> drawDivinations(City shrine);
// Choosing one spends the month's search, whatever comes of it.
void spendDivination(City shrine);

// The days that a pontoon bridge has left; nothing when they are not counted.
std::optional<double> getPontoonDays(City bridge);
// The bank on which it has its head: its CultureID.
namespace pontoonSide {
constexpr Id left = "C21"_id, right = "C22"_id;
}
void switchPontoonSide(City bridge);
// One that is kept costs money each month, and lasts.
void setPontoonUpkeep(City bridge, bool isKept);
