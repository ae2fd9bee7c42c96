#include "screens/map/tap_selection.hpp"

#include "realm/city/attached.hpp"
#include "realm/map/fog.hpp"
#include "store/story.hpp"

std::vector<MapItem> selectable(const StoryInfo& story, std::vector<MapItem> items) {
  const auto cityOf = [&](const MapItem& item) { return item.type == MapItem::city ? story.cities[item.id] : City(); };
  const auto isFogged = [&](const MapItem& item) { return cityOf(item) && isMasked(story, cityOf(item).point()); };
  const auto isFacility = [&](const MapItem& item) { return cityOf(item) && isAttachedCity(cityOf(item)); };
  const auto isMain = [&](const MapItem& item) { return cityOf(item) && !isFacility(item); };
  std::erase_if(items, isFogged);
  if (story.player()->extra.counsellor_city_click > 0 && std::ranges::any_of(items, isMain))
    std::erase_if(items, isFacility);
  return items;
}

void selectItem(const std::vector<MapItem>& items, std::function<void(const MapItem&)> selected) {
  if (!items.empty()) selected(items.back());
}
