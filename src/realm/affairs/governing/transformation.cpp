#include "realm/affairs/governing/transformation.hpp"

#include "realm/world/city/attached.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

namespace {

struct Ripening {
  Id transformation;
  static void fields(Fields& f) { f("transformation", &Ripening::transformation); }
};

// What each good that changes becomes. Very few do, so only their effects are decoded.
Map<Id> getRipenings(const StoryInfo& story) {
  Map<Id> ripenings;
  for (const SpecialityRow& good : story.reference.city_speciality) {
    if (good.Effect.text.find("transformation") == std::string::npos) continue;
    if (const Id ripe = decode<Ripening>(good.Effect).transformation; getSpeciality(story, ripe))
      ripenings[good.Name] = ripe;
  }
  return ripenings;
}

void ripen(City city, const Map<Id>& ripenings) {
  Stock ripe;
  for (const auto& [from, to] : ripenings) {
    const double count = getCitySpecialityCount2Name(city, from);
    if (count <= 0) continue;
    setCitySpeciality2Name(city, from, -count);
    ripe.add(to, count);
  }
  receiveGoods(city, ripe);
}

// A pass adds to the walls of its main city, and what is built into its own stays.
void takeValues(City pass, City main) {
  const double usual = main->ChengFang + std::ceil(getMathSQRT(main->ChengFang));
  const double walls = std::max<double>(pass->ChengFang, usual);
  for (CityValue value : governanceValues) pass.edit().*value = (*main).*value;
  for (CityValue value : cultureValues) pass.edit().*value = (*main).*value;
  pass.edit().ChengFang = walls;
}

}  // namespace

void refreshCitySpeciality2Transformation(StoryInfo& story) {
  const Map<Id> ripenings = getRipenings(story);
  for (City city : story.cities.all()) {
    if (isAnyLook(city, {Look::mainCity, Look::armsSiteOrWorks})) ripen(city, ripenings);
    if (const City main = isPassMainCity(city)) takeValues(city, main);
  }
}
