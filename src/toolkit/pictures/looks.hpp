#pragma once
// Which of the painters' pictures stands for a place, an army, a faction.
#include "art/map/places.hpp"
#include "art/map/plates.hpp"
#include "store/records.hpp"

struct Impact;

// Peoples build in their own way, and cities grow with their level.
const art::map::Place& pictureOf(City city);

struct Figure {
  enum Kind { troop, ship, place } kind = troop;
  std::string_view name;  // in the painters' table of that kind
  int groups = 1;         // how often it is drawn: a great host stands in three bodies
};
Figure figureOf(Army army, bool onWater);

enum class Weapon { blade, ram, arrows, stones };
Weapon weaponOf(const Figure& figure);
// Whether it ends as a wreck; men and riders lie down.
bool isWrecked(const Figure& figure);

// Nobody's is grey and says nothing.
art::map::Faction flagOf(Influence faction);
art::map::Faction bannerOf(Army army);
// 0xRRGGBB
unsigned colourOf(Influence faction);
unsigned textColourOf(Influence faction);
unsigned hexOf(art::Colour colour);

// Of what is happening in a main city; none while all is calm.
std::optional<art::map::Mark> eventMarkOf(City city);
// All that is written beside it.
art::map::Plate plateOf(City city);
art::map::Plate plateOf(Army army);
// What it says once a blow has landed that leaves so many men.
art::map::Plate plateAfter(art::map::Plate plate, const Impact& impact, double men);

// Texts that tell such pictures apart.
std::string keyOf(const art::map::Faction& faction);
std::string keyOf(const art::map::Plate& plate);

// The way from one point to another as one of eight headings, in degrees: 0 east, 90 south.
int headingOf(MapPoint from, MapPoint to);
