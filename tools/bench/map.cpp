// The map at 1920 x 1080. Goals: on the screen within 0.5 s, a frame within 8 ms while it is dragged and within 16 ms
// while a turn runs, and less than 400 MB after any tour.
#include <benchmark/benchmark.h>
#include <sys/resource.h>

#include <ctime>
#include <thread>

#include "screens/map/main_game.hpp"
#include "screens/start/play.hpp"

namespace {

constexpr double aFrame = 1000. / 60;

// Seconds that this thread has worked: the time of the workers, and of other programs, is no part of a frame.
double workedSoFar() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

struct OnMap {
  TemporaryFolder data;
  Play play{{.storageRoot = data.path(), .timesItsWork = true}};
  stage::Stage& stage = play.host.stage();
  double longest = 0;

  explicit OnMap(double zoom = 1) {
    if (!play.driver.step("start")) throw std::runtime_error(play.driver.why());
    view().setZoom(zoom, true);
    play.driver.settle();
    stage.waits = false;
  }
  MapView& view() { return myMainGame()->scene().view(); }

  // As a player has it: sixty a second, and no picture is waited for. Gives the work, in seconds.
  double frame(const std::function<void()>& input = [] {}) {
    const auto next = std::chrono::steady_clock::now() + std::chrono::duration<double, std::milli>(aFrame);
    const double before = workedSoFar();
    input();
    stage.advance(aFrame);
    stage.render();
    const double work = workedSoFar() - before;
    longest = std::max(longest, work);
    std::this_thread::sleep_until(next);
    return work;
  }

  double meanFrameOfTurn() {
    myMainGame()->doRunningAction();
    double work = 0, frames = 0;
    for (; global().myActionStatus; ++frames) {
      work += frame();
      global().winContainer.removeAll();  // a popup would wait for the player
    }
    return work / frames;
  }
};

void mapStart(benchmark::State& state) {
  std::optional<TemporaryFolder> data;
  std::optional<Play> play;
  for (auto _ : state) {
    state.PauseTiming();
    play.reset();
    play.emplace(Launch{.storageRoot = data.emplace().path()});
    state.ResumeTiming();
    play->driver.step("start");
  }
}
BENCHMARK(mapStart)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(3);

// To and fro at 840 dots a second. The argument is the zoom in hundredths.
void mapDragFrame(benchmark::State& state) {
  OnMap game(double(state.range(0)) / 100);
  double x = 300;
  int frames = 0;
  game.stage.press(x, x / 2);
  for (auto _ : state) {
    x += frames++ / 90 % 2 ? -14 : 14;
    state.SetIterationTime(game.frame([&] { game.stage.move(x, x / 2); }));
  }
  state.counters["longest_ms"] = game.longest * 1000;
}
BENCHMARK(mapDragFrame)->Arg(50)->Arg(100)->Arg(200)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(180);

void mapZoomFrame(benchmark::State& state) {
  OnMap game(.5);
  int frames = 0;
  for (auto _ : state)
    state.SetIterationTime(game.frame([&] {
      if (++frames % 15 == 0) game.stage.wheel(frames <= 75 ? 1 : -1);
    }));
  state.counters["longest_ms"] = game.longest * 1000;
}
BENCHMARK(mapZoomFrame)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(165);

void mapTurnFrame(benchmark::State& state) {
  OnMap game;
  for (auto _ : state) state.SetIterationTime(game.meanFrameOfTurn());
  state.counters["longest_ms"] = game.longest * 1000;
}
BENCHMARK(mapTurnFrame)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

// Twenty armies around one city, all in view.
void mapBattleFrame(benchmark::State& state) {
  OnMap game;
  for (const char* line : {"muster Z36 14 咸阳", "muster Z1 6 咸阳", "visit 咸阳"}) game.play.driver.step(line);
  for (auto _ : state) state.SetIterationTime(game.meanFrameOfTurn());
  state.counters["longest_ms"] = game.longest * 1000;
}
BENCHMARK(mapBattleFrame)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

void mapTour(benchmark::State& state) {
  OnMap game;
  game.stage.waits = true;
  for (auto _ : state)
    for (double zoom : {.5, 1., 2.}) {
      game.view().setZoom(zoom, true);
      for (double y = 500; y < game.view().land().height(); y += 1500)
        for (double x = 800; x < game.view().land().width(); x += 1500) {
          game.view().look({x, y});
          game.stage.advance(2 * aFrame);
        }
    }
  rusage usage;
  getrusage(RUSAGE_SELF, &usage);
  state.counters["most_MB"] = double(usage.ru_maxrss) / 1024;
}
BENCHMARK(mapTour)->Unit(benchmark::kSecond)->UseRealTime()->Iterations(1);

}  // namespace
