// The shared dialogs over a real game, at 1920 x 1080. Goals: open within 50 ms, their pictures aside; a table of
// all officers sorts and scrolls without lag.
#include <benchmark/benchmark.h>

#include "screens/map/main_game.hpp"
#include "screens/start/play.hpp"
#include "screens/style/samples.hpp"

namespace {

constexpr const char* listKeys[] = {"F1", "F2", "F3", "F4", "F5", "F6", "F7", "1", "2", "8", "Q"};

struct InGame {
  TemporaryFolder data;
  Play play{{.storageRoot = data.path()}};
  stage::Stage& stage = play.host.stage();

  explicit InGame(const std::string& faction = "Z36") {
    play.driver.step("start " + faction);
    stage.waits = false;
  }
  static std::vector<Sample> samples() { return allSamples(myMainGame()->played()); }
  void frame() {
    stage.advance(1000. / 60);
    stage.render();
  }
};

// The first opening, with nothing of the window drawn before.
void opening(benchmark::State& state) {
  InGame game;
  const Sample sample = InGame::samples()[state.range()];
  state.SetLabel(sample.name);
  for (auto _ : state) {
    sample.open();
    game.frame();
  }
}
BENCHMARK(opening)
    ->Name("dialogOpening")
    ->DenseRange(0, int(allSamples({}).size()) - 1)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(1);

// The lists of the bars, for the largest faction and for a watcher, who is shown the whole realm.
void listOpening(benchmark::State& state, const char* faction) {
  const std::string key = listKeys[state.range()];
  state.SetLabel(key);
  InGame game(faction);
  game.frame();
  for (auto _ : state) {
    game.stage.key(key);
    game.frame();
  }
}
BENCHMARK_CAPTURE(listOpening, largest, "Z1")
    ->DenseRange(0, std::size(listKeys) - 1)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(1);
BENCHMARK_CAPTURE(listOpening, watcher, "GOD")
    ->DenseRange(0, std::size(listKeys) - 1)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(1);

void officerTable(benchmark::State& state, void (*act)(stage::Stage&)) {
  InGame game;
  const std::vector<Sample> samples = InGame::samples();
  std::ranges::find(samples, std::string_view("table"), &Sample::name)->open();
  game.frame();
  for (auto _ : state) {
    act(game.stage);
    game.frame();
  }
}
constexpr double officeHeadX = 430, headY = 205, middleX = 960, middleY = 540;
BENCHMARK_CAPTURE(officerTable, sorting, [](stage::Stage& stage) { stage.click(officeHeadX, headY); })
    ->Unit(benchmark::kMillisecond)
    ->Iterations(10);
BENCHMARK_CAPTURE(officerTable, scrolling,
                  [](stage::Stage& stage) {
                    stage.move(middleX, middleY);
                    stage.wheel(-1);
                  })
    ->Unit(benchmark::kMillisecond)
    ->Iterations(100);

}  // namespace
