#include "realm/turn/turn.hpp"

#include <benchmark/benchmark.h>

#include "realm/difficulty/difficulty.hpp"
#include "realm/turn/unattended.hpp"
#include "store/file.hpp"

// Whole years, so that every round of the calendar counts alike. The goal: 50 ms.
static void aRound(benchmark::State& state) {
  const Loaded loaded = loadStory("data/Qv03.sqlite");
  if (!loaded.story) return state.SkipWithError(loaded.detail.c_str());
  loaded.story->config->InfluenceID = "Z1"_id;
  prepareGame(*loaded.story, true);
  applyDifficulty(*loaded.story, {});
  for (auto _ : state) playUnattended(*loaded.story);
}
BENCHMARK(aRound)->Unit(benchmark::kMillisecond)->Iterations(3 * roundsPerYear);
