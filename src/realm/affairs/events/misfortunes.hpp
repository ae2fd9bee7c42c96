#pragma once
#include <string>

#include "store/records.hpp"

// What a neglected sacrifice brings. Each has the number of its picture.
enum class Misfortune {
  theft = 174,
  decline,
  illness,
  fallow,
  flight,
  robbers,
  slump,
  cliques,
  landGrab,
  feud,
  bookBurning,
  infantDeath,
  dullChild,
};

// Strikes the player's faction and tells him of it and of the sacrifice that he has neglected. Where it finds nobody to
// strike, nothing happens.
void befall(Influence faction, Misfortune misfortune, const std::string& neglected);
