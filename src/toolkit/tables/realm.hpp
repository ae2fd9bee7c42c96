#pragma once
#include "toolkit/global/played_game.hpp"

// Whose lists these are: one faction's, or without one those of the whole realm, as a watcher sees it.
struct Realm {
  Realm(Influence faction) : story(faction.story()), faction(faction) {}
  Realm(City held) : story(held.story()), faction(held.influence()) {}
  explicit Realm(PlayedGame game) : Realm(game.story(), game.player()) {}
  explicit Realm(const StoryInfo& story, Influence faction = {}) : story(story), faction(faction) {}

  const StoryInfo& story;
  Influence faction;
};
