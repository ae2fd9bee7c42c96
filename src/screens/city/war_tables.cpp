#include "base/number_text.hpp"
#include "realm/affairs/battle/targets.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/siege.hpp"
#include "realm/world/faction/relations.hpp"
#include "screens/armies/war_commands.hpp"
#include "screens/city/city_tables.hpp"
#include "screens/lists/cities.hpp"
#include "screens/map/map.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/tables/cells.hpp"

namespace theme = stage::theme;

namespace {

double distanceBetween(City city, MapPoint point) { return roundHalfUp(distance(getMainCity(city).point(), point)); }

TableCell threatCell(City city) {
  if (isSurround(city)) return {"被围", {}, theme::foe, "foe"};
  if (isCity2Player(city) && !getAttackers(city).empty()) return {"敌军来袭", {}, theme::foe, "foe"};
  return isDeter(city) ? TableCell{"被震慑", {}, theme::warning, "warning"} : TableCell{"安然"};
}

std::vector<FactGroup> battleFacts(City city) {
  const double force = getDefendingForce(city);
  FactGroup outposts{"据点"}, besiegers{"城下敌军"};
  for (City post : getCityDefense2City(city)) outposts.facts.emplace_back(post.Name(), doNumber(post->ArmyCount, "人"));
  for (Army army : getSurroundArmy(city))
    besiegers.facts.emplace_back(army->Name, doNumber(getArmyCount(army), "人"), [army] { showOnMap(army); });
  const std::string advice =
      "守城的攻防，看城防、守军的多少和太守的统帅；军事、武器等文教也有助益。城被围时不能输送兵力，守军日渐损耗。";
  // The men of its main city help to hold a pass.
  const City main = isPassMainCity(city);
  const Fact reserves = main ? Fact{main.Name() + "联防", countCell(force - getArmyCount2Defense(city))}
                             : Fact{"兵役", countCell(city->NormalSoldier)};
  FactGroup garrison{"守军",
                     {{"太守", heroCell(city.Leader())},
                      {"驻军", countCell(city->ArmyCount)},
                      {"部队", countCell(getArmyCount2Battle(city))},
                      {"守城兵力", countCell(force)},
                      reserves,
                      {"伤兵", countCell(city->HurtSoldier)}}};
  return {garrison,
          {"城防",
           {{"城防", countCell(city->ChengFang)},
            {"形势", threatCell(city)},
            {"攻击", countCell(getCityAttack(city, getMathSQRT(force)))},
            {"防御", countCell(getCityDefense(city, force))},
            {"射程", countCell(getCityAttackRange(city))},
            {"威慑", countCell(getCityEffectRange(city))}},
           advice},
          outposts,
          besiegers};
}

struct Relief {
  City city;
  Army army;
  Influence faction() const { return army ? army.influence() : city.influence(); }
  std::string name() const { return army ? army->Name : city.Name(); }
  double men() const { return army ? getArmyCount(army) : getArmyCount2Defense(city); }
  MapPoint point() const { return army ? army.point() : city.point(); }
};

// Its neighbours, and the armies in the field that are no farther off than they.
std::vector<Relief> reliefOf(City city) {
  const auto helps = [&](Id faction) { return faction && isLeague2Influence(city.influence(), faction); };
  std::vector<Relief> relief;
  double reach = 0;
  for (City other : getNearCity(city)) {
    reach = std::max(reach, distanceBetween(city, other.point()));
    if (other.isMatchCityLook(Look::mainCity) && helps(other->InfluenceID)) relief.push_back({other, {}});
  }
  for (Army army : city.story().armies.all())
    if (isMilitary(army) && isOnMap(army) && helps(army->InfluenceID) && distanceBetween(city, army.point()) <= reach)
      relief.push_back({{}, army});
  std::ranges::stable_sort(relief, {}, [&](const Relief& one) { return distanceBetween(city, one.point()); });
  return relief;
}

}  // namespace

void openCityBattleProperty(City city) {
  openTable({.title = "守备",
             .tabs = {FactsTab{"", [city] { return battleFacts(city); }}},
             .note = city.Name(),
             .narrow = true});
}

void openArmySupport(City city) {
  TableOf<Relief> table{
      .rows = [city] { return reliefOf(city); },
      .columns = {nameColumn<Relief>("援军", 260, &Relief::name),
                  wordColumn<Influence>("势力", 220, factionCell).of<Relief>(&Relief::faction),
                  wordColumn<Relief>("类型", 140, [](const Relief& one) { return one.army ? "部队" : "城池"; }),
                  countColumn<Relief>("兵力", 170, &Relief::men),
                  figureColumn<Relief>("距离", 150,
                                       [city](const Relief& one) { return distanceBetween(city, one.point()); })},
      .counted = "处",
      .empty = "孤城无援",
      .open = [](const Relief& one) { showOnMap(one.point()); },
      .openLabel = "前往"};
  if (const auto game = playedGame(city.story()); game && game->player() && !isCity2Player(city))
    table.actions = {{.label = "行动",
                      .run = [city, game = *game](const auto&) { openCityAction(city, game); },
                      .sign = "foe",
                      .needsRow = false}};
  openTable({.title = "援军", .tabs = {table}, .note = city.Name(), .narrow = true});
}

void openNearCity(City city) {
  const auto tie = [city](City other) {
    return city.influence() && other.influence() ? tieCell(city.influence(), other.influence()) : wordCell("");
  };
  auto table =
      cityTable("", [city] { return getNearCity(city); },
                {wordColumn<City>("势力", 220, [](City other) { return factionCell(other.influence()); }),
                 wordColumn<City>("关系", 170, tie), countColumn<City>("守军", 170, getArmyCount2Defense),
                 figureColumn<City>("距离", 150, [city](City other) { return distanceBetween(city, other.point()); })});
  table.sorted = 4;
  table.reversed = true;
  table.empty = "四下没有城池";
  openTable({.title = "邻近城池", .tabs = {table}, .note = city.Name(), .narrow = true});
}
