#include "realm/affairs/actions/volunteers.hpp"

#include <algorithm>
#include <cmath>

#include "base/lists.hpp"
#include "base/numbers.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/computer/army_templates.hpp"
#include "realm/affairs/soldiering/departure.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/palace.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "realm/world/ways/grid.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void Volunteers::fields(Fields& f) {
  using Self = Volunteers;
  F(city, "city"), F(from, "city"), F(hero, "hero"), F(armycount), F(path), F(rate);
  F(palace, "city"), F(money);
}

namespace {

constexpr double earliestStart = 60;  // days before the end

Id boatOfGrade(double rate) {
  if (rate == 1.8 || rate == 2.4) return Id("Boat003");
  return Id(rate == 1.5 ? "Boat004" : "Boat001");
}

bool isInForeignHands(City city) {
  const Influence owner = city.influence();
  return !owner || (!isOfHeartland(owner) && city.story().reference.culture.has(owner->CultureID));
}

// Bandits are commoners too.
bool isFreeToMarch(Hero hero) { return isAdult(hero) && isSimple(hero) && !getArmyAround(hero); }

bool isReady(const StoryInfo& story, const Volunteers& band) {
  const City target = story.cities[band.city], home = story.cities[band.from];
  return target && isInForeignHands(target) && home && home->People >= band.armycount &&
         isFreeToMarch(story.heroes[band.hero]) && band.armycount > 0 && band.rate > 0 && !band.path.empty() &&
         moveGrid(story).contains(band.path);
}

void enlistCompanions(Army army, City home) {
  const auto companions =
      army.story().random.randomSort(filtered(getCityHero2Simple(home), [](Hero hero) { return isFreeToMarch(hero); }));
  if (companions.size() > 0) army.LieutenantID(companions[0]->ID);
  if (companions.size() > 1) army.CounsellorID(companions[1]->ID);
  refreshArmyCount2Hero(army);
}

void setOut(StoryInfo& story, const Volunteers& band, double daysSaved) {
  const City home = story.cities[band.from];
  const Hero leader = story.heroes[band.hero];
  const Id bestFormation = getHeroMaxFormation(leader);
  ArmyRow row;
  row.Name = leader.FullName() + "军";
  Army(&row).LeaderID(leader->ID);
  Army(&row).Position(home->ID);
  row.ArmyType = armyType::bandits;
  row.Status = armyStatus::normal;
  row.AddRound = story.round();
  row.Experience = std::ceil(100 * band.rate * getMathSQRT(daysSaved));
  row.extra.formation = bestFormation ? bestFormation : armyFormation::basket;
  row.BoatStyle = boatOfGrade(band.rate);
  if (const auto styles = getTargetArmyStyle(home); !styles.empty()) {
    row.ArmyStyle[armySlot::main] = std::ranges::max(styles, {}, &ArmyStyleRow::CityAttack)->ID;
    row.ArmyCount[armySlot::main] = std::ceil(band.armycount);
  }
  const Army army = addArmy(story, row);
  enlistCompanions(army, home);
  // Were they nobody's people, a lord could pay for band after band, and enrol the wounded of those who fall at his gates.
  home.People(home->People - getArmyCount(army));
  setOrder(army, {ArmyOrder::attack, band.city, band.path});
  setArmyOutside(army);
}

void payBack(StoryInfo& story, const Volunteers& band) {
  const City palace = story.cities[band.palace];
  if (!isCity2Player(palace)) return;
  setMoney2King(palace, band.money);
  addAlert(story, fmt::format("主公，{}的义军未能成行，所拨{}两已退还内帑。", story.heroes[band.hero].FullName(),
                              numberText(band.money)));
}

}  // namespace

void refreshPayRespects2King(Action action) {
  StoryInfo& story = action.story();
  countDown(action);
  if (action->Days > earliestStart || (action->Days > 0 && !story.random.chance(0.5))) return;
  deleteAction(action);
  const auto band = decode<Volunteers>(action->Content);
  if (isReady(story, band)) setOut(story, band, action->Days);
  else payBack(story, band);
}
