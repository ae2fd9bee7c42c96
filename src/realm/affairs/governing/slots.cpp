#include "realm/affairs/governing/slots.hpp"

#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/lists.hpp"
#include "realm/world/city/place.hpp"
#include "store/json.hpp"
#include "store/story.hpp"

namespace {

// A city with buildings of its own has its own list, to leave them room; so have the places of an area, by their look,
// where its people build as nobody else does. Places that are founded in play may change their picture, so theirs are
// listed under their look alone.
std::vector<Id> listedSlots(City city) {
  static const auto byKind = [] {
    std::map<std::string, std::vector<Id>> read;
    readJson(readFile(getFilePath2("constants/slots.json")).value_or(""), [&](JsonIn kinds) {
      for (std::size_t kind = 0; kind < kinds.size(); ++kind)
        for (std::size_t i = 0; i < kinds[kind].size(); ++i)
          read[std::string(kinds.name(kind))].emplace_back(kinds[kind][i].asText());
    });
    return read;
  }();
  const std::string look = city->LookID->text();
  const std::string& view = city->extra.city_view;  // a path
  for (const std::string& kind : {city->ID.text(), city->AreaID->text() + look, look, view.substr(view.rfind('/') + 1)})
    if (const auto found = byKind.find(kind); found != byKind.end()) return found->second;
  return {};
}

}  // namespace

std::vector<Id> getCitySlots(City city) {
  const auto& looks = city.story().reference.city_look;
  std::vector<Id> slots;
  for (const CityLookRow& look : looks)
    if (look.Content.condition.city_id == city->ID) slots.push_back(look.ID);
  for (Id look : listedSlots(city))
    if (looks.has(look)) addOnce(slots, look);
  std::ranges::stable_sort(slots, {}, [&](Id look) { return getValue2Level(looks[look].Content.city_level); });
  return slots;
}
