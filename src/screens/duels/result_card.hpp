#pragma once
#include <functional>
#include <string>

#include "stage/surface.hpp"
#include "store/records.hpp"

// How a bout has ended, in a duel or in the tournament.
struct BoutCard {
  struct Side {
    Hero hero;
    std::string verdict;  // on his seal
    bool hasWon = false;
    std::string note;
  };
  Side left, right;
  std::string title, content;
  std::string picture;  // an asset, or else:
  stage::Surface snapshot;
};

// `closed` runs exactly once, on the frame after it has closed, unless the game has ended.
void openBoutCard(BoutCard card, std::function<void()> closed);
