// What the land is made from: content/land, and where the places stand.
#pragma once
#include "art/land/geography.hpp"
#include "builder/frame/key.hpp"
#include "builder/land/cells.hpp"
#include "builder/sources/content.hpp"

namespace builder {

art::Geography readGeography(const Content&);

// Where armies pass and where not, in move cells: content/land/ways.txt.
struct Ways {
  struct Barrier {
    art::Path points;
    double halfWidth = 0;  // 0: the points are a filled ring
    bool isRapids = false;
  };
  struct Vale {
    art::P middle, halfAxes;
  };
  std::vector<Barrier> barriers;
  std::vector<Vale> vales;
  std::vector<Route> roads;  // cell by cell
  std::vector<MoveCell> fords, ponds;
};
Ways readWays(const Content&);

// All that the land needs to know of a place.
struct Site {
  enum Kind { city, pass, port, harbour, town, other };
  MoveCell cell;
  Kind kind = other;
  bool isPasture = false;  // its people drive herds and till no fields
  std::string where = {};  // file and line

  bool hasRoads() const { return kind == city || kind == pass || kind == port; }
  bool hasBoats() const { return kind == port || kind == harbour; }
};
// Also of outworks, and of places that are founded later. The first is the one from which all others can be reached.
std::vector<Site> readSites(const Content&);

// Of all of the above and the code that makes a move grid of it: a place counts only with what its Site tells.
Key landKey(const Content&);

}  // namespace builder
