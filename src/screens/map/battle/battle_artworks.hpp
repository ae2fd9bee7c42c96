#pragma once
// The pictures of a fight. `scale` is dots a map point, `letters` the size of what is written.
#include "art/battle/fights.hpp"
#include "toolkit/pictures/sprite.hpp"

// A clip among the assets, as the tactics name them; an empty artwork when there is none.
Artwork clipArtwork(const std::string& path, double scale);
Artwork explosionArtwork(int kind, double size, double scale);
// Over so many map points around its foot.
Artwork dustArtwork(art::P size, double scale);

// The foot of these is their middle.
// Men lost, in red; below 0, men who return, in green.
Artwork numberArtwork(double damage, double letters, double scale);
Artwork calloutArtwork(const std::string& words, const art::map::Faction& user, double letters, double scale);
Artwork stampArtwork(const std::string& words, double letters, double scale);
Artwork balanceArtwork(const art::battle::Balance& balance, double letters, double scale);
