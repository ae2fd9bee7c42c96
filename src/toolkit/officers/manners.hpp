#pragma once
// Most words and pictures are made for lords of the heartland. These give them as the player's own people have them.
#include <string>

#include "store/records.hpp"

Influence getPlayer();  // none while nobody plays
std::string saidToPlayer(std::string words);
// Of "images/event/wedding", nomads have "images/event/wedding-steppe", if there is such a picture.
std::string pictureAmong(Id culture, const std::string& picture);
std::string shownToPlayer(const std::string& picture);  // as his own people have it
