#pragma once
#include <string>

#include "store/records.hpp"

// What a finished work does to the land: the Effect of an engineering work, of the great wall or of an express way.

struct WorkSite {
  Influence builder;  // gets the new places
  City store;         // gets the goods
  Id area;            // the sub-region of new places that name none
};

// Reshapes the land, changes and founds places, and has the map redrawn. Returns what was gained, in words for the
// announcement.
std::string applyWorkEffect(const Json& effect, const WorkSite& site);
// What it will bring, in short, for whoever thinks of building it.
std::string foretellWorkEffect(const Json& effect);
