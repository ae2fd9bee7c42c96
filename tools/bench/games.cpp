// The way into a game at 1920 x 1080. Goal: the map is on the screen within 0.5 s of the choice.
#include <benchmark/benchmark.h>

#include <optional>
#include <sstream>

#include "screens/start/play.hpp"

namespace {

// Plays the first script, and measures the second.
void wayIn(benchmark::State& state, const char* before, const char* measured) {
  std::optional<TemporaryFolder> data;
  std::optional<Play> play;
  const auto plays = [&](const char* lines) {
    std::istringstream script(lines);
    if (!play->driver.play(script, "line")) state.SkipWithError(play->driver.why().c_str());
  };
  for (auto _ : state) {
    state.PauseTiming();
    play.reset();
    play.emplace(Launch{.storageRoot = data.emplace().path()});
    plays(before);
    state.ResumeTiming();
    plays(measured);
  }
}

#define WAY_IN(name, before, measured) \
  BENCHMARK_CAPTURE(wayIn, name, before, measured)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(3)

WAY_IN(scenarios, "skip", "tap 新的征途");
WAY_IN(factions, "skip\ntap 新的征途", "key Return");
WAY_IN(anotherFaction, "skip\ntap 新的征途\nkey Return", "key Down");
WAY_IN(newGame, "skip\ntap 新的征途\nkey Return", "key Return\ngone 加载地图");
WAY_IN(saves, "start\nrounds 3\nkey F8", "key L");
WAY_IN(loadedGame, "start\nrounds 1\nkey F8\nkey L\nkey Return", "key Return\ngone 加载地图");

}  // namespace
