#include "realm/world/army/army.hpp"

#include "base/lists.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/ways/grid.hpp"
#include "store/story.hpp"

Army addArmy(StoryInfo& story, ArmyRow row) {
  if (row.ID) story.armies.remove(story.armies[row.ID]);
  else row.ID = story.digestId(story.armies, "A");
  return story.armies.add(row);
}

ArmyRow getCloneArmy(Army army) {
  ArmyRow clone = *army;
  clone.ID = {};
  clone.HeroID.clear();
  return clone;
}

bool isArmyType(Army army, std::initializer_list<Id> types) { return isOneOf(army->ArmyType, types); }

bool isMilitary(Army army) {
  using namespace armyType;
  return isArmyType(army, {battle, camp, tower, fortress, trap, ambush});
}

bool isMobileTroops(Army army) {
  using namespace armyType;
  return isArmyType(army, {battle, transport, exploring, builders, bandits});
}

bool isTheifArmy(Army army) { return army->ArmyType == armyType::bandits && army.Leader(); }

bool isArmy2Player(Army army) { return isInfluence2Player(army.influence()); }

bool isArmy2Influence(Army army) { return static_cast<bool>(army.influence()); }

std::string getArmyType(Army army) { return army.story().reference.army_type[army->ArmyType].Type; }

bool isOnMap(Army army) {
  const auto isTrip = [](Action action) {
    return isOneOf(action->Style, {actionStyle::forcedMarch, actionStyle::quickCaravan});
  };
  return army && army->isOut && std::ranges::none_of(army.story().armyActions.view(army->ID), isTrip);
}

MapPoint getArmyPosition(Army army) {
  const City city = army.CityPosition();
  return city ? city.point() : army.point();
}

bool isOnWater(Army army) { return isWaterBlock(army.story(), army.point()); }

double getMonths(Army army) { return army.story().round() - army->AddRound + 1; }

double getOfficerSkill(Army army, Id skill) {
  return sumOf(army.officers(), [skill](Hero officer) { return isHaveSkill(officer, skill); });
}

void clearOfficers(Army army) {
  army.LeaderID({});
  army.LieutenantID({});
  army.CounsellorID({});
}

bool isGetPosition(Army army) { return contains(army.story().config->opening.position_mark.army, army->ID); }

void setGetPosition(Army army, bool isMarked) {
  setContained(army.story().config->opening.position_mark.army, army->ID, isMarked);
}
