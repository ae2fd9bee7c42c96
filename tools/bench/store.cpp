// Loading, saving and looking up, on the shipped scenario.
#include <benchmark/benchmark.h>

#include "base/cipher.hpp"
#include "store/factions.hpp"
#include "store/file.hpp"
#include "store/officers.hpp"

namespace {

constexpr const char* scenario = "data/Qv03.sqlite";

// Loaded on the first call and then shared by the saving and lookup benchmarks, which therefore
// must leave it as they found it. If loading failed, each call throws with the reason.
StoryInfo& story() {
  static const Loaded loaded = loadStory(scenario);
  if (!loaded.story) throw std::runtime_error(loaded.detail);
  return *loaded.story;
}

// The loaded story lives for one iteration, so freeing it is part of the measured time.
void loadGame(benchmark::State& state, Loaded (*load)(const std::filesystem::path&, const LoadOptions&)) {
  for (auto _ : state)
    if (const Loaded loaded = load(scenario, {}); !loaded.story) state.SkipWithError(loaded.detail.c_str());
}
BENCHMARK_CAPTURE(loadGame, whole, loadStory)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(loadGame, summary, loadSummary)->Unit(benchmark::kMillisecond);

// The key is worked out anew in each iteration and counts towards the time. The path stays the
// same, so later iterations save to a file that is already there.
void saveGame(benchmark::State& state, const char* serial) {
  const auto file = std::filesystem::temp_directory_path() / "kaldora-bench.sqlite";
  StoryInfo& game = story();
  for (auto _ : state)
    if (const std::string error = saveData(game, file, getMemberSecretCode(serial)); !error.empty())
      state.SkipWithError(error.c_str());
  std::filesystem::remove(file);
}
BENCHMARK_CAPTURE(saveGame, plain, "")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(saveGame, underKey, "serial")->Unit(benchmark::kMillisecond);

// Asks about each ID of a table in turn.
template <class Table, class Ask> void askEach(benchmark::State& state, const Table& table, Ask ask) {
  // The IDs are gathered before the clock starts. A pass over the table counts as one iteration
  // for each ID, so the reported time is that of a single question: 50 records make a batch of 50.
  std::vector<Id> ids;
  for (auto record : table.all()) ids.push_back(record->ID);
  while (state.KeepRunningBatch(std::ssize(ids)))
    for (const Id id : ids) benchmark::DoNotOptimize(ask(id));
}

void findOfficer(benchmark::State& state) {
  const StoryInfo& game = story();
  askEach(state, game.heroes, [&](Id id) { return game.heroes[id]; });
}
BENCHMARK(findOfficer);

void findCityAndItsLook(benchmark::State& state) {
  const StoryInfo& game = story();
  askEach(state, game.cities, [&](Id id) { return game.cities[id].isMatchCityLook(Look::mainCity); });
}
BENCHMARK(findCityAndItsLook);

void officersOfCity(benchmark::State& state) {
  const StoryInfo& game = story();
  askEach(state, game.cities, [&](Id id) { return getCityHero(game, id); });
}
BENCHMARK(officersOfCity);

void relationOfFactions(benchmark::State& state) {
  const StoryInfo& game = story();
  // Picked outside the timed loop, and there must be at least one shown faction. It is then
  // compared with each faction of the table.
  const Id first = getAllInfluence2Show(game).front()->ID;
  askEach(state, game.influences, [&](Id id) { return findLeague(game, first, id); });
}
BENCHMARK(relationOfFactions);

}  // namespace
