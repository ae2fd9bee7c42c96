#include "realm/affairs/governing/rising.hpp"

#include "realm/world/city/attached.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

namespace {

void getNeedBySelf(City city) {
  if (!isCity2Player(city)) return;
  for (const auto& [good, needed] : Stock(getNeed(city))) {
    const double paid = std::min(needed, getCitySpecialityCount2Name(city, good));
    if (paid <= 0) continue;
    setNeed(city, good, -paid);
    setCitySpeciality2Name(city, good, -paid);
  }
}

bool mayRise(City city) {
  return canRise(city) && isCity2Influence(city) && city->LevelID != cityLevel::begun && getNextLevelID(city) &&
         isNeedOK(city);
}

void rise(City city) {
  city.edit().LevelID = getNextLevelID(city);
  setNextNeed(city);
  for (City place : getAttachedCity(city))
    if (!isAnyLook(place, {Look::outpost, Look::emptyPlot}) && getCityLevelValue(place) < getCityLevelValue(city))
      place.edit().LevelID = city->LevelID;
}

void reportRise(City city) {
  StoryInfo& story = city.story();
  if (!story.turn.running) return;
  const std::string risen = "升级【" + getLevelName(city) + "】了！";
  addRunningInformation(story, {.content = inYellow(city.Name()) + risen, .point = city.point(), .html = true});
  if (isCity2Player(city))
    addMutingInfo(story, {.content = city.Name() + risen, .info_type = noteTopic::cityRank, .point = city.point()});
}

}  // namespace

void updateLevel(City city) {
  if (mayRise(city)) {
    rise(city);
    reportRise(city);
  }
  getNeedBySelf(city);
}
