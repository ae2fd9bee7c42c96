#include "realm/throne/city/realm_works.hpp"

#include "base/list_text.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/actions/express_way.hpp"
#include "realm/affairs/actions/great_wall.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/treasury/frontier.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/faction/codes.hpp"
#include "store/kinds.hpp"

namespace {

constexpr int daysOfTheWall = 1080;
constexpr double piecesForTheWall = 1000;  // a round, of each material
// For each day that a traveller needs on the way.
constexpr double wayMoneyADay = 100000;
constexpr int wayWorkADay = 30;

GreatWallWork instalmentOf(Influence builder) {
  GreatWallWork work{.influence = builder->ID, .money = 200000, .food = 200000};
  for (const char* good : {"砖块", "粘土", "木材"}) work.speciality.add(Id(good), piecesForTheWall);
  return work;
}

}  // namespace

std::string GreatWallOrder::why() const {
  const StoryInfo& story = faction.story();
  return firstOf({refuseIf(isGreatWall(story), "长城已成。"),
                  refuseIf(!getAction2Style(story, actionStyle::greatWall).empty(), "长城正在修建。"),
                  refuseIf(faction->CultureID != cultureCode::heartland, "唯有华夏之邦才修建长城。")});
}

Stock GreatWallOrder::materials() const { return instalmentOf(faction).speciality; }

Price GreatWallOrder::price() const {
  const GreatWallWork due = instalmentOf(faction);
  return {.days = daysOfTheWall,
          .later = fmt::format("每旬{}、{}，{}各{}", doNumber(due.money, "两"), doNumber(due.food, "石"),
                               listText(due.speciality.names(), &Id::text), piecesForTheWall)};
}

std::string GreatWallOrder::apply() const {
  addAction(faction.story(), actionStyle::greatWall, daysOfTheWall, encode(instalmentOf(faction)));
  return "长城已动工。钱粮物料若有一旬不继，工期便延后一旬。";
}

Action findExpressWayWork(const StoryInfo& story, Id way) {
  for (Action action : getAction2Style(story, actionStyle::expressWay))
    if (decode<ExpressWayWork>(action->Content).way == way) return action;
  return {};
}

std::string ExpressWayOrder::why() const {
  const StoryInfo& story = faction.story();
  if (!way) return chooseSomething;
  const auto holds = [&](Id end) { return bool(cityOfFaction(story, end, faction->ID)); };
  return firstOf({refuseIf(contains(story.config->rules.express_way, way->ID), "此道已成。"),
                  refuseIf(bool(findExpressWayWork(story, way->ID)), "此道正在修建。"),
                  refuseIf(!holds(way->Start) || !holds(way->End), "两地须同属我方。")});
}

Price ExpressWayOrder::price() const {
  if (!way) return {};
  return {.money = way->Days * wayMoneyADay,
          .account = &moneyAccount::engineering,
          .days = way->Days * wayWorkADay,
          .later = "建成后每年岁修约" + doNumber(getUpkeepOfAWay(faction, way->Days), "两")};
}

std::string ExpressWayOrder::apply() const {
  StoryInfo& story = faction.story();
  const Price paid = price();
  for (Id end : {way->Start, way->End}) story.cities[end].edit().extra.money += paid.money / 2;
  addAction(story, actionStyle::expressWay, paid.days, encode(ExpressWayWork{faction->ID, way->ID}));
  return fmt::format("驰道【{}】已动工，{}天后建成。", way->Name, paid.days);
}
