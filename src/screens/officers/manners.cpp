/*
 * Fits words and picture names to the player's faction.
 */
#include "screens/officers/manners.hpp"

#include "realm/faction/codes.hpp"
#include "realm/faction/names.hpp"
#include "screens/global/global.hpp"
#include "stage/pictures.hpp"
#include "store/story.hpp"

namespace {

// Empty while no story is loaded; shownToPlayer tests for that before it reads CultureID.
Influence player() { return global().dataStoryInfo ? global().dataStoryInfo->player() : Influence(); }

}  // namespace

std::string saidToPlayer(std::string words) { return saidTo(player(), std::move(words)); }

std::string shownToPlayer(const std::string& picture) {
  if (picture.empty() || !player() || player()->CultureID != cultureCode::nomad) return picture;
  // For a nomad, "hall" becomes "hall-steppe", provided such a picture is found.
  const std::string own = picture + "-steppe";
  return stage::findPicture(own).empty() ? picture : own;
}
