#pragma once
// Choosing a portrait. Closing without a choice calls nothing.
#include <functional>
#include <string>

#include "base/id.hpp"
#include "stage/pieces.hpp"
#include "stage/surface.hpp"

// One of the two: a painted portrait by its asset, or the player's own picture, which is in no file of ours yet.
struct ChosenPortrait {
  std::string path;
  stage::Surface picture;
};

// Asks whether it is to come from a file or from the gallery, where the people of that culture come first.
void openSelectHeroIcon(Id culture, std::function<void(const ChosenPortrait&)> chosen);

// Fills a holder with the player's own picture, in place of what it held.
void putOwnPortrait(stage::Holder& holder, stage::Surface picture);
// Keeps it among the assets under a new name, and gives that; empty when it could not be written.
std::string storeOwnPortrait(const stage::Surface& picture);
