// The land as nature made it: shores, waters and ranges, in map points unless said otherwise.
#pragma once
#include <string>

#include "art/land/field.hpp"

namespace art {

// Longitude and latitude as a map point, and back. The middle of the realm is drawn larger than its rim.
P projected(P degrees);
P degreesAt(P point);

// Corners cut off, again and again; the ends stay where they are.
Path rounded(Path, int times);
double distanceToLine(P point, const Path& line);

struct River {
  std::string name;
  int rank = 4;  // 1 for the greatest
  bool silt = false, named = true;
  Path course;  // from source to mouth

  bool carriesBoats() const { return rank <= 2; }
  double widthAt(size_t index) const;
};

// A river's course from a few points in degrees, with the meanders of its rank.
Path meandering(const Path& degrees, int rank, double seed);
// The uneven rim of a lake or an island, from its middle and half axes in degrees.
Path unevenOval(P middle, P halfAxes, double turnDegrees);

struct Range {
  std::string name;
  double halfWidth = 0, height = 0;  // height: 0 to 1
  bool named = true;
  Path crest;
};

struct Rain {
  P degrees;
  double wetness = 0;  // 0 to 1
};

struct Expanse {  // a sea or desert, whose name is written across it
  std::string name;
  bool isSea = false;
  P middle, stride;  // from one character to the next
  double size = 0;
};

struct Geography {
  std::vector<Path> coasts, formerSeas, islands, lakes, marshes;
  std::vector<River> rivers;
  std::vector<Range> ranges;
  std::vector<Rain> rain;
  std::vector<Expanse> expanses;
  Field metres;  // above the sea, by degrees east and south of `metresCorner`
  P metresCorner;
};

}  // namespace art
