// Frames and openings at 1920 x 1080. Goals: the cover within 1 s, a frame of it within 8 ms, a dialog within 50 ms.
#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "screens/settings/settings.hpp"
#include "screens/start/cover.hpp"
#include "screens/start/play.hpp"
#include "stage/list.hpp"
#include "stage/put.hpp"
#include "toolkit/global/messages.hpp"

namespace {

constexpr double aFrame = 1000. / 60;

// The order of the members matters: play stores its data in the folder that data owns, and stage
// refers into play. Destruction runs backwards, so the game is gone before its folder.
struct AtCover {
  TemporaryFolder data;
  Play play{{.storageRoot = data.path()}};
  stage::Stage& stage = play.host.stage();

  AtCover() { play.driver.step("skip"); }
  void frame() {
    stage.advance(aFrame);
    stage.render();
  }
};

// Making the folder and the game and taking both down again are inside the timed part.
void startToCover(benchmark::State& state) {
  for (auto _ : state) {
    const TemporaryFolder data;
    Play play({.storageRoot = data.path()});
    openFrontCover();
    play.driver.settle();
  }
}
BENCHMARK(startToCover)->Unit(benchmark::kMillisecond)->UseRealTime();

void coverFrame(benchmark::State& state) {
  AtCover game;
  for (auto _ : state) game.frame();
}
BENCHMARK(coverFrame)->Unit(benchmark::kMillisecond);

// The first opening, with nothing of the window drawn before.
void opening(benchmark::State& state, void (*open)()) {
  // An optional lets emplace destroy the last game before it builds the next, both while the clock
  // is paused.
  std::optional<AtCover> game;
  for (auto _ : state) {
    state.PauseTiming();
    game.emplace();
    game->stage.waits = false;
    state.ResumeTiming();
    open();
    game->frame();
  }
}
BENCHMARK_CAPTURE(opening, settings, openGameSetting)->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK_CAPTURE(opening, question, [] { confirm("是否依计而行？", {}); })
    ->Unit(benchmark::kMillisecond)
    ->Iterations(5);

void scrollingFrame(benchmark::State& state) {
  constexpr int rows = 1000, columns = 12;
  AtCover game;
  closeFrontCover();
  auto& list = global().winContainer.make<stage::List>(1800, 900, 58);
  // The twelve columns of 150 fill the width of 1800. The numbers run on from row to row, so no
  // two cells share a text: row 2, column 3 shows 27.
  list.fill(rows, [](stage::Node& row, int i) {
    for (int column = 0; column < columns; ++column)
      stage::Put(row).text({column * 150., 0, 150, 58}, fmt::format("{}人", i * columns + column));
  });
  for (auto _ : state) {
    // Content moves up as y falls. A step of 120 passes two rows of 58, and past the end the list
    // jumps back to the top.
    list.scrollTo(list.content().y > -list.overflow() ? list.content().y - 120 : 0);
    game.frame();
  }
}
BENCHMARK(scrollingFrame)->Unit(benchmark::kMillisecond);

}  // namespace
