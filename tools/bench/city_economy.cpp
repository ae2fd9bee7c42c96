/*
 * Times a round of city upkeep on the shipped scenario, once with the basic steps alone and once
 * with the periodic steps added. The story is loaded and given its player before the timed loop,
 * and the rounds then repeat on that same story, so a round starts from the cities as the one
 * before left them. Within a round the census and the player's resource counts come first; then
 * the cities pass one by one through the fixed steps and after them the periodic ones.
 */
#include <benchmark/benchmark.h>

#include "realm/affairs/governing/academies.hpp"
#include "realm/affairs/governing/city_finances.hpp"
#include "realm/affairs/governing/granaries.hpp"
#include "realm/affairs/governing/growth.hpp"
#include "realm/affairs/governing/markers.hpp"
#include "realm/affairs/governing/outposts.hpp"
#include "realm/affairs/governing/plots.hpp"
#include "realm/affairs/governing/production.hpp"
#include "realm/affairs/governing/rising.hpp"
#include "realm/affairs/trade/market.hpp"
#include "realm/affairs/trade/store_house.hpp"
#include "realm/world/city/census.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/faction/resources.hpp"
#include "store/file.hpp"
#include "store/news.hpp"
#include "store/turn_state.hpp"

namespace {

// The shipped scenario, played by the faction that has the most places: the player's cities have the most to do.
std::unique_ptr<StoryInfo> loadPlayed() {
  auto story = loadStory("data/Qv03.sqlite").story;
  if (!story) return story;
  // Only a strictly greater count replaces the configured faction, so a tie changes nothing: if it
  // has 5 cities and two others have 7, the first of those two is taken and kept.
  for (Influence faction : story->influences.all())
    if (story->influenceCities.count(faction->ID) > story->influenceCities.count(story->config->InfluenceID))
      story->config->InfluenceID = faction->ID;
  for (City city : story->cities.all()) autoSetupAttachedCity(city);
  return story;
}

using CityProcess = void (*)(City);

void run(benchmark::State& state, std::initializer_list<CityProcess> periodic) {
  const auto story = loadPlayed();
  if (!story) return state.SkipWithError("the scenario has not been built");
  for (auto _ : state) {
    // Emptied in each iteration, so that what one round reports does not pile up and weigh on the
    // later ones.
    story->news = {};
    story->turn.nAfterInfo = {};
    takeCityCensus(*story);
    for (const auto& [good, count] : getInfluenceResource(story->player()))
      story->turn.nAfterInfo.influence_resource[good] = count;
    for (City city : story->cities.all()) {
      for (CityProcess process : {refreshCityDefense, refreshSpeciality, refreshStore, clearRoundMarkers})
        process(city);
      // The list runs in its written order, and to its end for one city before the next city
      // begins.
      for (CityProcess process : periodic) process(city);
    }
  }
}

void cityEconomyPlainRound(benchmark::State& state) { run(state, {}); }

// More than any real round has to do: all that falls due in a month, a season and a year at once. The goal is 10 ms.
void cityEconomyEverythingDue(benchmark::State& state) {
  run(state,
      {refreshAllocateStore, refreshSpeciality2View, refreshSpeciality2Store, refreshMoney2City, refreshCityFood2People,
       refreshAllocateFood, refreshBorderCityProperty, refreshCityProperty2L9, refreshCityCapacityAction, refreshStore2,
       updatePeople, updateLevel, autoImmigrantPeople, refreshCityVitalizeEducation, setCityData});
}

}  // namespace

BENCHMARK(cityEconomyPlainRound)->Unit(benchmark::kMillisecond);
BENCHMARK(cityEconomyEverythingDue)->Unit(benchmark::kMillisecond);
