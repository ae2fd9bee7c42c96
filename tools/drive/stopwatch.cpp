#include "stopwatch.hpp"

#include <cxxabi.h>
#include <fmt/format.h>
#include <sys/resource.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <thread>

#include "stage/text.hpp"
#include "stage/window.hpp"

namespace {

constexpr double aFrame = 1000. / 60;
constexpr const char* noWindow = "";

double workedSoFar() {  // ms
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) * 1e-6;
}

void findWindows(stage::Node& top, std::vector<stage::Ref>& all) {
  if (dynamic_cast<stage::Window*>(&top)) all.push_back(top.shared_from_this());
  else
    for (const stage::Ref& child : top.children()) findWindows(*child, all);
}

}  // namespace

std::vector<stage::Ref> windowsOn(stage::Node& stage) {
  std::vector<stage::Ref> all;
  findWindows(stage, all);
  return all;
}

std::string nameOf(const stage::Node& window) {
  int status = 0;
  const std::unique_ptr<char, decltype(&std::free)> type(
      abi::__cxa_demangle(typeid(window).name(), nullptr, nullptr, &status), std::free);
  std::string name = type ? type.get() : "";
  name.erase(0, name.rfind(':') + 1);
  for (const stage::Ref& child : window.children())
    if (const auto* title = dynamic_cast<const stage::Text*>(child->find("title"))) return name + " " + title->plain();
  return name;
}

void Stopwatch::watch(Play& play) {
  for (const char* name : {"tap", "tapat", "key", "right", "wheel", "pinch"}) {
    auto& command = play.driver.commands.at(name);
    command = [this, &play, name, act = command](const std::string& rest) {
      measure(play, fmt::format("{} {}", name, rest), [&] { act(rest); });
    };
  }
}

void Stopwatch::measure(Play& play, const std::string& input, const std::function<void()>& act) {
  constexpr int framesToOpen = 3, framesWatched = 15;  // a window is filled on the frame after its layout has come
  stage::Stage& stage = play.host.stage();
  const std::vector<stage::Ref> before = windowsOn(stage);
  double begun = workedSoFar();
  play.driver.acting = [&] { begun = workedSoFar(); };
  act();
  play.driver.acting = [] {};

  Opening now{noWindow, 0, 0, input};
  stage.waits = false;
  for (int frame = 0; frame < framesWatched; ++frame) {
    const auto next = std::chrono::steady_clock::now() + std::chrono::duration<double, std::milli>(aFrame);
    stage.advance(aFrame);
    stage.render();
    const double work = workedSoFar() - begun;
    now.longest = std::max(now.longest, work);
    if (frame < framesToOpen) now.opening += work;
    if (frame == framesToOpen - 1) {
      for (const stage::Ref& window : windowsOn(stage))
        if (std::ranges::find(before, window) == before.end()) now.window = nameOf(*window);
    }
    if (frame >= framesToOpen) std::this_thread::sleep_until(next);  // the workers need their time
    begun = workedSoFar();
  }
  stage.waits = true;
  note(std::move(now));
}

void Stopwatch::note(Opening opening) {
  const auto isSame = [&](const Opening& known) {
    return known.window == opening.window && (known.window != noWindow || known.input == opening.input);
  };
  const auto known = std::ranges::find_if(openings_, isSame);
  if (known == openings_.end()) openings_.push_back(std::move(opening));
  else if (known->opening < opening.opening) *known = std::move(opening);
}

void Stopwatch::print() const {
  constexpr size_t mostInputs = 25;
  std::vector<Opening> windows, inputs;
  for (const Opening& one : openings_) (one.window == noWindow ? inputs : windows).push_back(one);
  std::ranges::sort(windows, std::greater(), &Opening::opening);
  std::ranges::sort(inputs, std::greater(), &Opening::longest);
  inputs.resize(std::min(inputs.size(), mostInputs));
  fmt::print("ms to open  longest frame  window\n");
  for (const Opening& one : windows)
    fmt::print("{:10.1f}  {:13.1f}  {}  ({})\n", one.opening, one.longest, one.window, one.input);
  fmt::print("\nlongest frame  after an input that opens nothing\n");
  for (const Opening& one : inputs) fmt::print("{:13.1f}  {}\n", one.longest, one.input);
  rusage usage;
  getrusage(RUSAGE_SELF, &usage);
  fmt::print("\nmost memory: {} MB\n", usage.ru_maxrss / 1024);
}
