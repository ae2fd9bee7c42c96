#include "base/lists.hpp"
#include "realm/affairs/computer/attack.hpp"
#include "realm/affairs/governing/academies.hpp"
#include "realm/affairs/governing/ancestral_halls.hpp"
#include "realm/affairs/governing/army_works.hpp"
#include "realm/affairs/governing/building_effects.hpp"
#include "realm/affairs/governing/city_events.hpp"
#include "realm/affairs/governing/city_finances.hpp"
#include "realm/affairs/governing/conscription.hpp"
#include "realm/affairs/governing/development.hpp"
#include "realm/affairs/governing/facility_effects.hpp"
#include "realm/affairs/governing/governors.hpp"
#include "realm/affairs/governing/graduation.hpp"
#include "realm/affairs/governing/granaries.hpp"
#include "realm/affairs/governing/growth.hpp"
#include "realm/affairs/governing/jailbreak.hpp"
#include "realm/affairs/governing/markers.hpp"
#include "realm/affairs/governing/ministers_work.hpp"
#include "realm/affairs/governing/outposts.hpp"
#include "realm/affairs/governing/production.hpp"
#include "realm/affairs/governing/rising.hpp"
#include "realm/affairs/governing/soil.hpp"
#include "realm/affairs/governing/wounded.hpp"
#include "realm/affairs/trade/caravans.hpp"
#include "realm/affairs/trade/deliveries.hpp"
#include "realm/affairs/trade/foreign_buyers.hpp"
#include "realm/affairs/trade/market.hpp"
#include "realm/affairs/trade/shipping.hpp"
#include "realm/affairs/trade/store_house.hpp"
#include "realm/game/turn/schedules.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/game_rules.hpp"
#include "store/armies.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

namespace {

// The places of a district follow each other, and within it those attached to one city.
std::vector<City> getCitiesByDistrict(const StoryInfo& story) {
  std::vector<Id> districts;
  for (City city : story.cities.all())
    if (city == story.areaCities.first(city->AreaID)) districts.push_back(city->AreaID);
  std::ranges::stable_sort(districts, Id::isBefore);
  std::vector<City> cities;
  for (Id district : districts) {
    std::vector<City> places = story.areaCities.of(district);
    std::erase_if(places, [](City place) { return place.isMatchCityLook(Look::emptyPlot); });
    std::ranges::stable_sort(places, Id::isBefore, [](City place) -> Id { return place->BuildingID; });
    cities.insert(cities.end(), places.begin(), places.end());
  }
  return cities;
}

// Bandits rise in a few cities at a time, and not at all in a realm that is crowded with them or with factions.
class Banditry {
 public:
  explicit Banditry(const StoryInfo& story) {
    int bands = 0;
    for (Army army : getAllArmy2Type(story, {armyType::bandits})) {
      if (!army->AttackCity) continue;
      ++bands;
      addOnce(troubled, army->AttackCity);
    }
    isPossible = story.switches.MakeThief && bands < 10 && getAllInfluence2Show(story).size() < 100;
  }

  void tryIn(City city) {
    if (!isPossible || troubled.size() >= 4 || contains(troubled, city->ID)) return;
    if (city.story().random.chance(getAIChance(city.story())) && setThiefToCity(city)) troubled.push_back(city->ID);
  }

 private:
  std::vector<Id> troubled;
  bool isPossible;
};

class CitySchedule {
 public:
  explicit CitySchedule(StoryInfo& story)
      : story(story), date(story.date()), banditry(story), borderTradesLeft(story.random.randomNumber(0, 3)) {}

  void run(City city) {
    refreshSpeciality(city);
    refreshStore(city);
    setCityEvent(city);
    recoverHurtSoldier(city);
    refreshAttachedEffect(city);
    refreshTradeShip(city);
    refreshCityDefense(city);
    refreshInfluenceAssistantEffect(city);

    if (date.isFstRoundOfMonth()) beginMonth(city);
    if (date.isSecRoundOfMonth()) runMidMonth(city);
    if (date.isThirdRoundOfMonth()) endMonth(city);
    runSeason(city);

    refreshBusinessTeam(city);
    if (date.isFstRoundOfYear()) clearYearMarkers(city);
    clearRoundMarkers(city);
    considerAttack(city);
  }

 private:
  void beginMonth(City city) const {
    refreshCityEarth(city);
    refreshCityDevelopment(city);
    updateLeaderCredit(city);
    refreshCityDebitAndCredit(city);
    setCityCoin2AreaCity1(city);
    refreshMonthMoney2TradeShip(city);
    refreshTransportSpeciality(city);
    refreshAllocateStore(city);
    if (isHarvestRound(date)) refreshFood2Employ(city);
    clearMonthMarkers(city);
  }

  void runMidMonth(City city) {
    setEmployHeroAI(city);
    refreshNewBuilding(city);
    if (!isFarmingTaught) isFarmingTaught = getNongGengZhiTao(city);
    refreshSpeciality2View(city);
    refreshSpeciality2Store(city);
    refreshMoney2City(city);
    refreshCityFood2People(city);
    refreshAllocateFood(city);
    refreshBorderCityProperty(city);
    refreshCityProperty2L9(city);
    refreshCityCapacityAction(city);
  }

  void endMonth(City city) {
    refreshCityLeader(city);
    refreshPrisonerEscape(city);
    refreshTrainningArmyExperience(city);
    refreshStore2(city);
    refreshAutoSoldier2N110(city);
    refreshCityEffect2N4Month(city);
    if (borderTradesLeft > 0 && refreshBorderTrade(city)) borderTradesLeft -= 1;
  }

  void runSeason(City city) {
    if (date.isFstRoundOfSeason()) {
      updateNormalSoldier(city);
      updatePeople(city);
      updateLearningHero(city);
      refreshSeasonMoney2TradeShip(city);
      clearSeasonMarkers(city);
    }
    if (date.isSecRoundOfSeason()) {
      updateLevel(city);
      autoImmigrantPeople(city);
      refreshCityVitalizeEducation(city);
    }
    if (date.isThirdRoundOfSeason()) {
      banditry.tryIn(city);
      refreshMoney2AncestralHall(city);
      refreshCityEffect2N4Season(city);
    }
  }

  void considerAttack(City city) const {
    if (!city.isMatchCityLook(Look::mainCity) || !city.influence() || isCity2Player(city)) return;
    const Id faction = city->InfluenceID;
    if (story.switches.isMobile && contains(story.turn.arrAttackInfluence, faction)) return;
    if (!contains(story.turn.arrArmyAttackCity, city->ID) && sendArmyToAttackCity(city))
      addOnce(story.turn.arrAttackInfluence, faction);
  }

  StoryInfo& story;
  const Date date;
  Banditry banditry;
  double borderTradesLeft;
  bool isFarmingTaught = false;  // one city a round learns it
};

}  // namespace

Steps refreshCity(StoryInfo& story) {
  CitySchedule schedule(story);
  for (City city : getCitiesByDistrict(story)) {
    if (city) schedule.run(city);
    co_yield rest;
  }
}
