// Makes the asset folder beside this program from content/.
#include <fmt/format.h>
#include <sys/resource.h>
#include <unistd.h>

#include <algorithm>
#include <thread>

#include "base/platform.hpp"
#include "builder/frame/sources.hpp"
#include "builder/pictures/painting.hpp"
#include "builder/steps.hpp"

namespace builder {
namespace {

// Handed to trim at the end of a run as the size that the cache may keep.
constexpr std::uintmax_t kCacheBytes = 2'000'000'000;
constexpr int kNiceness = 4;  // whoever compiles or plays meanwhile comes first

struct Request {
  std::vector<StepEntry> steps;
  Settings settings;
};

void printUsage() {
  fmt::print(
      "builder [STEP...] [--only WORD] [--jobs N] [--out FOLDER]\n"
      "  STEP    run these steps alone; all, if none is named\n"
      "  --only  make only what has WORD in its name\n"
      "  --jobs  use N threads\n"
      "  --out   fill FOLDER instead of the asset folder beside this program\n"
      "Finished work is kept in {}.\nSteps:\n",
      Cache::usualFolder().string());
  for (const StepEntry& step : allSteps()) fmt::print("  {:<10} {}\n", step.name, step.about);
}

// A line now and then, and none for a build that is over at once.
std::function<void(size_t, size_t)> progressPrinter() {
  using Clock = std::chrono::steady_clock;
  // The lambda is mutable because it carries the time of the last line within itself. The clock
  // starts while the arguments are read, so no line comes in the first ten seconds after that.
  return [last = Clock::now()](size_t done, size_t all) mutable {
    if (Clock::now() - last < std::chrono::seconds(10)) return;
    last = Clock::now();
    fmt::print("builder: {} of {}\n", done, all);
    std::fflush(stdout);
  };
}

// Sets the defaults, then lets the words overwrite them from left to right, so the later of two
// --jobs wins. Nothing is returned for an unknown word, an option without its value or a thread
// count below 1, and main answers that with the usage.
std::optional<Request> readArguments(const std::vector<std::string>& words) {
  Request request;
  Settings& settings = request.settings;
  settings.content = fs::path(checkoutFolder()) / "content";
  settings.assets = applicationFolder() / "asset";
  settings.cache = Cache::usualFolder();
  // The library may report 0 when it cannot tell the number of threads; one is used then.
  settings.threads = std::max(1u, std::thread::hardware_concurrency());
  settings.progress = progressPrinter();
  const auto steps = allSteps();
  for (size_t i = 0; i < words.size(); i++) {
    const bool hasValue = i + 1 < words.size();
    // An option takes the word after it along by ++i, so in "--only icons" the second word is
    // never looked up as a step.
    const auto step = std::ranges::find(steps, words[i], &StepEntry::name);
    if (step != steps.end()) request.steps.push_back(*step);
    else if (words[i] == "--only" && hasValue) settings.only = words[++i];
    else if (words[i] == "--jobs" && hasValue) settings.threads = std::atoi(words[++i].c_str());
    else if (words[i] == "--out" && hasValue) settings.assets = fs::absolute(words[++i]);
    else return std::nullopt;
  }
  // atoi gives 0 for a word that is no number, so "--jobs many" is refused here just as "--jobs 0"
  // is.
  if (settings.threads < 1) return std::nullopt;
  if (request.steps.empty()) request.steps.assign(steps.begin(), steps.end());
  return request;
}

int run(const Request& request) {
  // The larger value wins: started at 0 the builder goes to 4, started at 10 it stays at 10.
  setpriority(PRIO_PROCESS, 0, std::max(kNiceness, getpriority(PRIO_PROCESS, 0)));
  preparePainters(request.settings.content);
  const Outcome outcome = build(request.steps, request.settings);
  // Files counted as written do not lead to a trim, though the summary below adds them to those
  // made.
  if (outcome.made > 0) Cache(request.settings.cache).trim(kCacheBytes);
  for (const std::string& fault : outcome.faults) fmt::print(stderr, "{}\n", fault);
  fmt::print("builder: {} made, {} from the cache, {} unchanged, {} faults\n", outcome.made + outcome.written,
             outcome.fromCache, outcome.unchanged, outcome.faults.size());
  return outcome.faults.empty() ? 0 : 1;
}

}  // namespace
}  // namespace builder

// Returns 0 for a build without faults, 1 for faults or an exception, and 2 for arguments that
// could not be read.
int main(int count, char** arguments) try {
  const auto request = builder::readArguments({arguments + 1, arguments + count});
  if (request) return builder::run(*request);
  builder::printUsage();
  return 2;
} catch (const std::exception& failure) {
  fmt::print(stderr, "builder: {}\n", failure.what());
  return 1;
}
