#include "store/items.hpp"

#include "base/lists.hpp"

std::vector<Item> getInfluenceItem(const StoryInfo& story, Id faction) {
  return story.items.where([&](Item item) { return item->InfluenceID == faction && item->DiscoverType == 0; });
}

std::vector<const SpecialityRow*> getCitySpeciality2Style(const StoryInfo& story, const std::vector<Id>& styles) {
  return story.reference.city_speciality.where(
      [&](const SpecialityRow& good) { return contains(styles, good.StyleID); });
}

std::vector<const TradeShipRow*> getInfluenceTrade2City(const StoryInfo& story, Id city) {
  return story.reference.influence_trade_ship.where([&](const TradeShipRow& line) { return line.CityID == city; });
}
