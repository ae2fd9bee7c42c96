// Blows, marches and the search for ways, on the shipped scenario.
#include <benchmark/benchmark.h>

#include "realm/affairs/battle/march.hpp"
#include "realm/affairs/computer/army_templates.hpp"
#include "realm/affairs/soldiering/departure.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/combat.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/ways/routes.hpp"
#include "realm/world/ways/search.hpp"
#include "store/file.hpp"
#include "store/map_event.hpp"
#include "store/news.hpp"

namespace {

// The scenario with nobody played, and those of its cities that can give an army three officers.
struct Theatre {
  Theatre() {
    const auto isManned = [](City city) {
      return city.isMatchCityLook(Look::city) && getCityHero2Offical(city).size() >= 3;
    };
    // Stops here with the loader's own explanation, since everything below reads the story.
    if (!loaded.story) throw std::runtime_error(loaded.detail);
    loaded.story->config->InfluenceID = {};
    cities = loaded.story->cities.where(isManned);
  }

  // The city should come from the list above: the three officers are taken without a check, and a
  // city with fewer would be read past its end.
  Army sendOut(City city) const {
    const std::vector<Hero> officers = getCityHero2Offical(city);
    const Army army = addArmy(*loaded.story, makeArmyToFight(city));
    army.LeaderID(officers[0]->ID);
    army.LieutenantID(officers[1]->ID);
    army.CounsellorID(officers[2]->ID);
    army.edit().extra.army_badge = {"H1"_id, "H5"_id};
    autoSetUpArmy(city, army, 10000, Campaign::field, true);
    // Comes last, when the army has its officers and its men.
    setArmyOutside(army);
    return army;
  }

  // The path is relative, so the program has to be started in the folder that holds data.
  Loaded loaded = loadStory("data/Qv03.sqlite");
  std::vector<City> cities;
};

void blowAndAnswer(benchmark::State& state) {
  const Theatre theatre;
  // Both armies are made before the loop, so only the two damage calculations are timed.
  const Army first = theatre.sendOut(theatre.cities.front());
  const Army second = theatre.sendOut(theatre.cities.back());
  for (auto _ : state)
    benchmark::DoNotOptimize(getAttackDamage2Army(first, second) + getAttackDamage2Army(second, first));
}
BENCHMARK(blowAndAnswer)->Unit(benchmark::kMicrosecond);

void dayOfMarching(benchmark::State& state) {
  const Theatre theatre;
  const Army army = theatre.sendOut(theatre.cities.front());
  // Remembered because each round moves the army away from it.
  const MapPoint start = army.point();
  const Route route = findPath2City(theatre.cities.front(), theatre.cities.back());
  for (auto _ : state) {
    // Puts the army back and gives it the whole route again; otherwise later rounds would time an
    // army further on its way, or one that has arrived.
    army.point(start);
    setMovePath(army, route);
    doAction(army);
    // The news of the march would pile up from round to round and make the later ones dearer.
    army.story().news.events.clear();
  }
}
BENCHMARK(dayOfMarching)->Unit(benchmark::kMicrosecond);

// Each of these goes from the first city to one after the other of the rest.
void searchForThePlayer(benchmark::State& state) {
  const Theatre theatre;
  // Built once outside the loop: the time covers the search and the lookup of the goal's cell, not
  // the making of the grid.
  const MoveGrid grid = moveGrid(*theatre.loaded.story);
  const MoveCell start = grid.cellUnder(theatre.cities.front().point());
  AStar search;
  std::size_t next = 0;
  for (auto _ : state) {
    // Goes round the list and starts at position 0, so one round in each turn looks for a way from
    // the first city to itself.
    const City goal = theatre.cities[next++ % theatre.cities.size()];
    benchmark::DoNotOptimize(search.findPath(grid, start, grid.cellUnder(goal.point()), AStar::playerLimit));
  }
}
BENCHMARK(searchForThePlayer)->Unit(benchmark::kMicrosecond);

void storedWayForTheComputer(benchmark::State& state) {
  const Theatre theatre;
  // Takes the cities in the same order as the search above, so the two timings can be compared.
  std::size_t next = 0;
  for (auto _ : state)
    benchmark::DoNotOptimize(findPath2City(theatre.cities.front(), theatre.cities[next++ % theatre.cities.size()]));
}
BENCHMARK(storedWayForTheComputer)->Unit(benchmark::kMicrosecond);

}  // namespace
