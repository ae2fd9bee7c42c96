/*
 * Fits words and pictures to the player's faction, with getPlayer() as the common source. Without
 * a player, shownToPlayer() returns the picture unchanged.
 */
#include "toolkit/officers/manners.hpp"

#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/names.hpp"
#include "stage/pictures.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"

Influence getPlayer() {
  const auto& player = global().myMainGame.player;
  return player ? player() : Influence();
}

std::string saidToPlayer(std::string words) { return saidTo(getPlayer(), std::move(words)); }

std::string pictureAmong(Id culture, const std::string& picture) {
  if (picture.empty() || culture != cultureCode::nomad) return picture;
  const std::string own = picture + "-steppe";
  // The variant is used only if it can be found; otherwise nomads see the common picture.
  return stage::findPicture(own).empty() ? picture : own;
}

std::string shownToPlayer(const std::string& picture) {
  return getPlayer() ? pictureAmong(getPlayer()->CultureID, picture) : picture;
}
