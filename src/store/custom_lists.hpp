#pragma once
#include <filesystem>

#include "store/rows/game.hpp"
#include "store/rows/hero.hpp"
#include "store/rows/lists.hpp"

// The lists outside any scenario. Each is a database among the assets, named relative to them; the data folder's copy
// comes first, and is the only one ever written. Nothing here throws.

template <class R> struct Listed {
  std::vector<R> rows;  // by ID
  std::string error;    // for the player, when the list could not be read
};

Listed<StoryListRow> getStoryList(const std::filesystem::path& asset = "game/story.sqlite");
Listed<HeroIconRow> getHeroIconList(const std::filesystem::path& asset = "game/icon.sqlite");
Listed<ItemIconRow> getItemIconList(const std::filesystem::path& asset = "game/icon.sqlite");

// A list that the player changes. Every change gives "" or what the player is to be told, and then nothing was changed.
template <class R> class CustomList {
 public:
  CustomList(std::filesystem::path asset, const char* table) : asset(std::move(asset)), table(table) {}

  Listed<R> list() const;
  [[nodiscard]] std::string add(const R& row) const;   // its ID must be new
  [[nodiscard]] std::string edit(const R& row) const;  // in place of the row with its ID
  [[nodiscard]] std::string remove(Id id) const;
  [[nodiscard]] std::string clear() const;

 private:
  std::filesystem::path asset;
  const char* table;
};

// The custom officers, or downloaded ones, and the custom treasures.
CustomList<HeroRow> NewHeroInfo(const std::filesystem::path& asset = "game/hero.sqlite");
CustomList<CustomItemRow> NewItemInfo(const std::filesystem::path& asset = "game/item.sqlite");
