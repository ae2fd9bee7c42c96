#pragma once
// The painters' pictures as artworks for sprites. `scale` is dots a map point, `letters` the size of what is written.
#include "art/map/sights.hpp"
#include "toolkit/pictures/looks.hpp"
#include "toolkit/pictures/sprite.hpp"

// What stands on the land shrinks less than the land does, for it is what the player looks for.
double sizeOfThings(double scale);

// Some 30 ms, which placeBox() takes when it is first called. A worker does it before there is a map.
void measurePlaces();
// `size` is dots a unit of the drawing.
stage::Box placeBox(const art::map::Place& place, double size);  // that of its artwork
Artwork placeArtwork(const art::map::Place& place, double size, double scale,
                     art::map::Season season = art::map::Season::summer);
// A march is a loop; a blow and a fall are played once.
enum class Deed { stand, march, strike, fall };
Artwork figureArtwork(const Figure& figure, const art::map::Faction& owner, int heading, Deed deed, double scale);
Artwork sightArtwork(const art::map::Sight& sight, const std::string& caption, double scale, art::map::Season season);
// One of the painters' signals: "selection", "fire", "path-flag".
Artwork signalArtwork(std::string_view name, double size, double scale);

// Anything that is written within a box around its foot.
Artwork letteringArtwork(const std::string& key, const stage::Box& box, double letters, double scale,
                         std::function<void(art::Brush&)> write);

constexpr art::P flagSize{25, 46};
// The foot of these is their upper left corner.
Artwork plateArtwork(const art::map::Plate& plate, double letters, double scale);
Artwork flagArtwork(const art::map::Faction& owner, double letters, double scale);
Artwork bannerArtwork(const art::map::Faction& owner, double letters, double scale);
