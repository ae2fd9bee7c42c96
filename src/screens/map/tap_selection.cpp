/*
 * Narrows the items under a tap to those worth offering, then calls back with one of them, asking
 * the player only when several are left.
 */
#include "screens/map/tap_selection.hpp"

#include "realm/world/city/attached.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/list_picker.hpp"

std::vector<MapItem> selectable(const StoryInfo& story, std::vector<MapItem> items) {
  // An item that is no city gives an empty City, which fails both tests below, so armies and
  // fleets are never dropped.
  const auto cityOf = [&](const MapItem& item) { return item.type == MapItem::city ? story.cities[item.id] : City(); };
  const auto isFacility = [&](const MapItem& item) { return cityOf(item) && isAttachedCity(cityOf(item)); };
  const auto isMain = [&](const MapItem& item) { return cityOf(item) && !isFacility(item); };
  // A facility gives way only when a main city was hit as well; tapped alone it can still be
  // chosen.
  if (story.player()->extra.counsellor_city_click > 0 && std::ranges::any_of(items, isMain))
    std::erase_if(items, isFacility);
  return items;
}

void selectItem(const std::vector<MapItem>& items, std::function<void(const MapItem&)> selected) {
  if (items.empty()) return;
  if (items.size() == 1) return selected(items.front());
  static constexpr const char* signs[] = {"city", "army", "caravan"};
  // The signs are looked up by item type, so a new type needs its sign here.
  static_assert(std::size(signs) == MapItem::fleet + 1);
  ListEntries entries;
  for (const MapItem& item : items)
    entries.push_back({.name = item.name, .value = double(entries.size()), .emblem = {.sign = signs[item.type]}});
  // The entry's value is the item's index: the third carries 2. The items are copied, since the
  // answer comes after this call has returned.
  pickOne("选择对象", entries,
          [items, selected](const ListEntry& entry) { selected(items[std::size_t(entry.value)]); });
}
