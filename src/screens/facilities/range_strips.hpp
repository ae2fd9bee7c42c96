#pragma once
// The foreign places, the foreign armies and the own armies within a headquarters' range: three strips of cards that
// are dragged sideways. An army's card sends a mission to it.
#include "stage/pieces.hpp"
#include "toolkit/global/played_game.hpp"

// In place of the cards that the holder held; the strips stay where they were dragged to.
void putRangeStrips(stage::Holder& holder, City headquarters, PlayedGame game);
