#pragma once
// The places in a city where something stands or may be built, and the wards of its picture that they lie in.
#include <vector>

#include "art/places/city.hpp"
#include "stage/geometry.hpp"
#include "store/records.hpp"

struct CitySite {
  Id look;        // what stands there, or what the slot is meant for; of a vacant plot, the kind of plot
  City place;     // the building or the plot; none for a slot that is still free
  int ward = -1;  // -1: the picture has no room for it
  bool isBuilt() const;
  bool operator==(const CitySite&) const = default;
};

// Its plots, its slots, and whatever else stands in it; the first ancestral hall stands for all. Building moves no site
// to another ward.
std::vector<CitySite> getCitySites(City city);

// The picture that the builder has made of its kind of city, and the line that it was made from.
std::string getCityViewPath(City city);
const art::places::View& getCityViewKind(City city);
// Stands for a building that has no drawing.
constexpr const char* plainHall = "L173";
// Where the picture of a building lies round the middle of its plot's south side.
stage::Box getBuildingSheet(const art::places::Building& building);
