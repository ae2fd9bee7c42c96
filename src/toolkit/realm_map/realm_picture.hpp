#pragma once
// A scenario's pale picture of the whole map with its districts. Read once, and shared by windows and workers.
#include "art/realm/realm_map.hpp"
#include "stage/node.hpp"
#include "stage/surface.hpp"

struct RealmPicture {
  using DyeOf = std::function<art::RealmMap::Dye(const std::string& city)>;
  stage::Surface land;
  stage::Box whole;  // map points, like all boxes here
  art::RealmMap districts;

  // A part of the land with the districts dyed, that many dots wide. The caller owns it.
  cairo_surface_t* washed(const stage::Box& part, int width, const DyeOf& dyeOf) const;
  // The box of that shape around a middle, at least `across` wide, as far as the map's edges allow.
  stage::Box framed(art::P middle, double across, double aspect) const;
};

// Draws a picture of any size over that part of the map, in map points.
void layOver(cairo_t* cr, cairo_surface_t* picture, const stage::Box& part);

// None when it is missing or broken. The first call for a name takes some frames' time.
std::shared_ptr<const RealmPicture> realmPictureOf(const std::string& name);
// Lets a worker make that first call, and calls on a later frame, unless the owner has left the stage.
void whenRealmPictureIsRead(stage::Node& owner, const std::string& name, std::function<void()> done);
