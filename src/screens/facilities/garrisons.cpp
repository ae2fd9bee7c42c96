// Camps and arrow towers.
#include "realm/throne/places/garrisons.hpp"

#include "base/number_text.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/officer/skills.hpp"
#include "screens/facilities/facilities.hpp"
#include "screens/lists/armies.hpp"
#include "screens/map/map.hpp"
#include "screens/places/place_parts.hpp"
#include "store/map_event.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/event_popup.hpp"
#include "toolkit/dialogs/list_picker.hpp"
#include "toolkit/tables/cells.hpp"
#include "toolkit/tables/officer_columns.hpp"

namespace {

template <class Order> void pickArmyFor(City camp, PlayedGame game, const char* label, double (*need)(Army)) {
  if (refuses(Order{camp}.whyNotHere())) return;
  ListEntries entries;
  for (Army army : Order{camp}.armies())
    entries.push_back({.name = army->Name,
                       .order = -need(army),
                       .id = army->ID,
                       .note = label + numberText(need(army)),
                       .emblem = troopsCell(army)});
  pickOne("选择部队", entries, [camp, game](const ListEntry& picked) {
    askAndGive(Order{camp, camp.story().armies[picked.id]}, game);
  });
}

template <class Order> std::string whyNot(City camp) { return Order{camp}.whyNotHere(); }

void healArmy(City camp, PlayedGame game) { pickArmyFor<CampHealing>(camp, game, "伤兵", getHurtSoldier); }
void refillArmy(City camp, PlayedGame game) { pickArmyFor<CampRefill>(camp, game, "缺员", getMenLacking); }

void fire(const TowerVolley& volley, PlayedGame game) {
  const Outcome outcome = game.carryOut(volley);
  if (!outcome.done) return alert(outcome.text);
  const news::Event event{
      .title = std::string("施展") + volley.kind->name, .content = outcome.text, .mode = volley.kind->picture};
  showBlow(volley.city.story().news.events.back(), [event] { openEvent(event); });
}

void pickShooter(City tower, const VolleyKind* kind, PlayedGame game) {
  if (refuses(TowerVolley{tower, kind}.whyNotHere())) return;
  ListEntries entries;
  for (Hero hero : TowerVolley{tower, kind}.shooters())
    entries.push_back({.name = hero.FullName(),
                       .id = hero->ID,
                       .note = fmt::format("{}·{}", kind->name, getSkillLevel(hero, kind->skill)),
                       .emblem = heroCell(hero)});
  pickOne("选择人物", entries, [=](const ListEntry& picked) {
    const TowerVolley volley{tower, kind, tower.story().heroes[picked.id]};
    confirm(volley.question(), [volley, game] { fire(volley, game); });
  });
}

CityCommand volleyCard(const VolleyKind& kind) {
  return ownersCommand(
      "volley_" + kind.skill.text(), std::string("施展") + kind.name, "next-army",
      [&kind](City tower, PlayedGame game) { pickShooter(tower, &kind, game); },
      [&kind](City tower) {
        return fmt::format("懂得的将领 {}人", TowerVolley{tower, &kind}.shooters().size());
      },
      [&kind](City tower) {
        return TowerVolley{tower, &kind}.whyNotHere();
      });
}

TableOf<Army> armiesTab(std::string label, std::function<std::vector<Army>()> rows, Column<Army> last,
                        std::string empty) {
  return {.label = std::move(label),
          .rows = std::move(rows),
          .columns = {nameColumn<Army>("部队", 260, &ArmyRow::Name),
                      figureColumn<Army>("兵力", 150, [](Army army) { return getArmyCount(army); }),
                      figureColumn<Army>("伤兵", 150, [](Army army) { return countCell(getHurtSoldier(army)); }),
                      std::move(last)},
          .empty = std::move(empty)};
}

PlacePage describeGarrison(City place, const char* picture, std::vector<CityCommand> cards, TableOf<Army> armies) {
  using namespace placeCommand;
  const CityCommand main = cards.front();
  cards.insert(cards.end(), {placeCommand::armies(), officers(), walls(), funding(), working(), level(), defences()});
  return {.picture = picture,
          .commander = "守将",
          .figures = {placeFigure::garrison(place),
                      placeFigure::walls(place),
                      {"next-army", "射程", getCityAttackRange(place)},
                      placeFigure::officials(place)},
          .tabs = {armies, placeFacts(place), goodsTab(place)},
          .cards = std::move(cards),
          .tools = usualTools(),
          .main = main,
          .help = helpOnFacilities};
}

PlacePage describeCamp(City camp) {
  const auto lacking = figureColumn<Army>("缺员", 150, [](Army army) { return countCell(getMenLacking(army)); });
  return describeGarrison(
      camp, "images/place/camp",
      {ownersCommand("heal", "治疗伤兵", "add", healArmy, says("一支部队，每月一次"), whyNot<CampHealing>),
       ownersCommand("refill", "补充兵员", "men", refillArmy, says("以驻军补足，每月一次"), whyNot<CampRefill>)},
      armiesTab(
          "营中", [camp] { return getCityArmy2Battle(camp); }, lacking, "营中没有部队"));
}

PlacePage describeTower(City tower) {
  const auto faction = wordColumn<Army>("势力", 220, [](Army army) { return factionCell(army.influence()); });
  return describeGarrison(
      tower, "images/place/arrow-tower", {volleyCard(volleyKinds[0]), volleyCard(volleyKinds[1])},
      armiesTab(
          "射程内", [tower] { return TowerVolley{tower}.targets(); }, faction, "射程内没有别家的部队"));
}

}  // namespace

void openCamp(City place, PlayedGame game) { openPlaceWindow(place, game, describeCamp); }
void openArrowTower(City place, PlayedGame game) { openPlaceWindow(place, game, describeTower); }
