#include "realm/game/turn/turn.hpp"

#include <benchmark/benchmark.h>
#include <fmt/format.h>
#include <sys/resource.h>

#include <ctime>

#include "realm/game/difficulty/difficulty.hpp"
#include "realm/game/turn/unattended.hpp"
#include "store/file.hpp"

namespace {

Loaded newGame(Id player) {
  Loaded loaded = loadStory("data/Qv03.sqlite");
  if (!loaded.story) throw std::runtime_error(loaded.detail);
  loaded.story->config->InfluenceID = player;
  prepareGame(*loaded.story, true);
  applyDifficulty(*loaded.story, {});
  return loaded;
}

// Whole years, so that every round of the calendar counts alike. The goal: 10 ms.
void aRound(benchmark::State& state) {
  const Loaded loaded = newGame("Z1"_id);
  for (auto _ : state) playUnattended(*loaded.story);
}
BENCHMARK(aRound)->Unit(benchmark::kMillisecond)->Iterations(3 * roundsPerYear);

template <class Work> double millisecondsOf(Work work) {
  const std::clock_t before = std::clock();  // the time of this program alone
  work();
  return 1000. * static_cast<double>(std::clock() - before) / CLOCKS_PER_SEC;
}

// A watched game from its first round; it takes a minute or two. The goals: a round takes 10 ms on the mean of thirty
// years, and 15 in year 100. In year 30 the game is saved within 100 ms and loaded within 200. Run alone, it stays below
// 500 MB. On some virtual machines fresh memory is so dear that it makes up most of the loading: with
// GLIBC_TUNABLES=glibc.malloc.hugetlb=1 it hardly counts.
void hundredYears(benchmark::State& state) {
  const auto file = std::filesystem::temp_directory_path() / "kaldora-bench-year-30.sqlite";
  for (auto _ : state) {
    const Loaded loaded = newGame("GOD"_id);
    StoryInfo& story = *loaded.story;
    double all = 0;
    for (int year = 1; year <= 100; ++year) {
      const double year_ms = millisecondsOf([&] {
        for (int round = 0; round < roundsPerYear; ++round) playUnattended(story);
      });
      all += year_ms / roundsPerYear;
      if (year == 10 || year == 100) state.counters[fmt::format("round_in_{}_ms", year)] = year_ms / roundsPerYear;
      if (year != 30) continue;
      state.counters["round_mean_ms"] = all / year;
      std::string error;
      state.counters["save_ms"] = millisecondsOf([&] { error = saveData(story, file); });
      if (!error.empty()) return state.SkipWithError(error.c_str());
      state.counters["load_ms"] = millisecondsOf([&] { loadStory(file); });
    }
  }
  std::filesystem::remove(file);
  rusage used{};
  getrusage(RUSAGE_SELF, &used);
  state.counters["memory_MB"] = static_cast<double>(used.ru_maxrss) / 1024;
}
BENCHMARK(hundredYears)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
