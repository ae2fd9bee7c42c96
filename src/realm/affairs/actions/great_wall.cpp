#include "realm/affairs/actions/great_wall.hpp"

#include <cmath>

#include "base/lists.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/works/effects.hpp"
#include "realm/world/city/building_style.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void GreatWallWork::fields(Fields& f) {
  using Self = GreatWallWork;
  F(influence, "influence"), F(money), F(food), F(speciality);
}

namespace {

constexpr int greatWallPicture = 164;
constexpr Id wayToTheWall = "YD10"_id;

struct Gain {
  CityValue value;
  double least, most;
};
constexpr Gain gainsOfTheRealm[] = {{&CityRow::ShengYu, 3, 8},
                                    {&CityRow::JianZhu, 3, 8},
                                    {&CityRow::NongGeng, 10, 20},
                                    {&CityRow::XuMu, 20, 30},
                                    {&CityRow::MinSheng, 10, 20}};

// The money is spent in the districts.
void payWages(Influence builder, double money) {
  settleMoney(builder, moneyAccount::influenceBuilding, -money, {.name = "修筑长城"});
  const std::vector<City> capitals = filtered(getInfluenceCity(builder), isCapital2Area);
  for (City capital : capitals) capital.edit().extra.money += std::floor(money / static_cast<double>(capitals.size()));
}

std::string getLack(Influence builder, const GreatWallWork& due) {
  if (builder->Money < due.money) return "金钱";
  if (builder->Food < due.food) return "军粮";
  const Id lacking = getLackingResource(builder, due.speciality);
  return lacking ? lacking.text() : "";
}

bool payInstalment(Influence builder, const GreatWallWork& due) {
  if (const std::string lack = getLack(builder, due); !lack.empty()) {
    addMutingInfo(builder, {lack + "不足，长城停工一旬。", noteTopic::stoppedWorks});
    return false;
  }
  if (due.money > 0) payWages(builder, due.money);
  settleFood(builder, foodAccount::engineering, due.food, {.name = "修筑长城"});
  useInfluenceResource2Names(builder, due.speciality);
  return true;
}

void strengthenWallCity(City city) {
  city.People(std::ceil(city->People * 1.1));
  city.edit().NormalSoldier = std::ceil(city->NormalSoldier * 1.2);
  city.edit().JunShi += std::ceil(city.story().random.range(10, 20));
}

void prosperBehindTheWall(City city) {
  Random& random = city.story().random;
  const BuildingStyle* style = getCityBuildingStyle2Type(city);
  if (style && style->code == buildingStyle::crafts) city.People(std::ceil(city->People * 1.3));
  else city.People(city->People + std::ceil(city->People * random.range(0.03, 0.05)));
  for (const auto& [value, least, most] : gainsOfTheRealm) city.edit().*value += std::ceil(random.range(least, most));
}

void markAsBuilt(StoryInfo& story) {
  setGreatWall(story, greatWallCode);
  setExpressWay(story, wayToTheWall);
  for (const ExpressWayRow& way : story.reference.city_station2)
    if (way.ID.text().starts_with(greatWallCode.text())) setExpressWay(story, way.ID);
}

void finish(Influence builder) {
  StoryInfo& story = builder.story();
  for (Id id : ARRAY_CITY_GREATWALL)
    if (const City city = cityOfFaction(story, id, builder->ID)) strengthenWallCity(city);
  for (City city : getInfluenceCity(builder)) prosperBehindTheWall(city);
  markAsBuilt(story);
  const std::string gains =
      applyWorkEffect(story.reference.city_engineering[greatWallCode].Effect, {builder, getSeatOrAnyCity(builder)});
  addEvent(story, "修建长城", "长城已修建完成。" + gains, greatWallPicture);
}

}  // namespace

void refreshGreatWall(Action action) {
  const Influence builder = action.story().influences[action->influence];
  const bool isDue = countDown(action) && isDueEvery(action, daysPerRound);
  if (isDue && builder && !payInstalment(builder, decode<GreatWallWork>(action->Content)))
    action.edit().Days += daysPerRound;
  if (action->Days > 0) return;
  deleteAction(action);
  if (builder) finish(builder);
}

GreatWallWork getRoundsGreatWall(Influence builder) {
  for (Action action : getAction2Style(builder.story(), actionStyle::greatWall)) {
    const auto due = decode<GreatWallWork>(action->Content);
    if (due.influence == builder->ID && getLack(builder, due).empty()) return due;
  }
  return {};
}
