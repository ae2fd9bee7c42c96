#include "builder/frame/build.hpp"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <limits>
#include <list>
#include <thread>

#include "builder/frame/ledger.hpp"

namespace builder {
namespace {

// Work that may add more work, the most urgent first.
class Queue {
 public:
  void add(double urgency, std::function<void()> work) {
    const std::lock_guard lock(mutex);
    waiting.emplace(urgency, std::move(work));
    changed.notify_one();
  }
  void finish(int threads) {
    std::vector<std::jthread> hands;
    for (int i = 0; i < threads; i++) hands.emplace_back([this] { serve(); });
  }

 private:
  void serve() {
    std::unique_lock lock(mutex);
    while (true) {
      changed.wait(lock, [&] { return !waiting.empty() || running == 0; });
      if (waiting.empty()) return;
      std::function<void()> work = std::move(waiting.extract(waiting.begin()).mapped());
      running++;
      lock.unlock();
      work();
      work = nullptr;
      lock.lock();
      if (--running == 0) changed.notify_all();
    }
  }

  std::multimap<double, std::function<void()>, std::greater<>> waiting;
  int running = 0;
  std::mutex mutex;
  std::condition_variable changed;
};

constexpr double kFirst = std::numeric_limits<double>::infinity();
constexpr double kLast = -kFirst;

// What all steps of one build share.
struct Run {
  const Settings& settings;
  Cache cache;
  Queue queue;
  Outcome outcome;
  size_t jobsQueued = 0, jobsDone = 0;
  std::mutex mutex;

  void count(size_t& counter) {
    const std::lock_guard lock(mutex);
    counter++;
  }
  void countDone() {
    const std::lock_guard lock(mutex);
    jobsDone++;
    if (settings.progress) settings.progress(jobsDone, jobsQueued);
  }
};

class RunningStep final : public Step {
 public:
  RunningStep(Run& run, const StepEntry& entry) : ledger(run.settings.assets, entry.name), run(run), entry(entry) {}

  fs::path content(const fs::path& name) const override { return run.settings.content / name; }
  const fs::path& assets() const override { return run.settings.assets; }

  void add(Job job) override {
    if (!names.insert(job.name).second) return fault(entry.name + ": two jobs are called " + job.name);
    if (job.name.find(run.settings.only) == std::string::npos) return;
    job.key = job.key.text(job.name);
    if (!ledger.keep(job.name, job.key.hex())) return due.push_back(std::move(job));
    run.cache.touch(job.key);
    run.count(run.outcome.unchanged);
  }

  void write(const std::string& path, std::string_view bytes) override {
    const fs::path file = assets() / path;
    const bool same = fs::exists(file) && readBytes(file) == bytes;
    if (!same) writeBytes(file, bytes);
    ledger.note(path, "written", {path});
    run.count(same ? run.outcome.unchanged : run.outcome.written);
  }

  fs::path intermediate(const Job& job) const override {
    return run.cache.fetch(job.key.text(job.name), job.make, Cache::IfBusy::wait)->folder;
  }

  void fault(const std::string& message) override {
    const std::lock_guard lock(run.mutex);
    faulty = true;
    if (std::ranges::count(run.outcome.faults, message) == 0) run.outcome.faults.push_back(message);
  }

  void inParallel(size_t count, const std::function<void(size_t)>& work) const override {
    std::atomic<size_t> next = 0;
    std::exception_ptr failure;
    std::once_flag failed;
    const auto serve = [&] {
      try {
        for (size_t i = next++; i < count; i = next++) work(i);
      } catch (...) {
        std::call_once(failed, [&] { failure = std::current_exception(); });
        next = count;
      }
    };
    {
      std::vector<std::jthread> hands;
      for (int i = 0; i < run.settings.threads; i++) hands.emplace_back(serve);
    }
    if (failure) std::rethrow_exception(failure);
  }

  void plan() {
    try {
      entry.plan(*this);
    } catch (const std::exception& failure) {
      fault(failure.what());
    }
    for (const Job& job : due) {
      run.count(run.jobsQueued);
      run.queue.add(job.seconds, [this, &job] { perform(job, Cache::IfBusy::leave); });
    }
  }

  bool sawAllJobsThrough() const { return !faulty && run.settings.only.empty(); }

  Ledger ledger;

 private:
  void perform(const Job& job, Cache::IfBusy ifBusy) {
    try {
      const auto cached = run.cache.fetch(job.key, job.make, ifBusy);
      // Another builder is making it: there is other work to do meanwhile.
      if (!cached) return run.queue.add(kLast, [this, &job] { perform(job, Cache::IfBusy::wait); });
      const std::vector<std::string> files = filesBelow(cached->folder);
      for (const std::string& name : files) placeCopy(cached->folder / name, assets() / name);
      ledger.note(job.name, job.key.hex(), files);
      run.count(cached->madeNow ? run.outcome.made : run.outcome.fromCache);
    } catch (const std::exception& failure) {
      fault(failure.what());
    }
    run.countDone();
  }

  Run& run;
  const StepEntry& entry;
  std::set<std::string> names;
  std::vector<Job> due;
  bool faulty = false;
};

void closeLedgers(std::list<RunningStep>& steps, const fs::path& assets) {
  std::set<std::string> inUse;
  for (RunningStep& step : steps) {
    if (!step.sawAllJobsThrough()) step.ledger.keepTheRest();
    inUse.merge(step.ledger.filesNow());
  }
  for (const RunningStep& step : steps) {
    for (const std::string& name : step.ledger.filesBefore())
      if (!inUse.contains(name)) fs::remove(assets / name);
    step.ledger.save();
  }
}

void runSteps(Run& run, std::span<const StepEntry> entries, bool checks) {
  std::list<RunningStep> steps;
  for (const StepEntry& entry : entries)
    if (entry.checks == checks) run.queue.add(kFirst, [&step = steps.emplace_back(run, entry)] { step.plan(); });
  run.queue.finish(run.settings.threads);
  closeLedgers(steps, run.settings.assets);
}

}  // namespace

Outcome build(std::span<const StepEntry> steps, const Settings& settings) {
  Run run{settings, Cache(settings.cache)};
  runSteps(run, steps, false);
  if (run.outcome.faults.empty() && settings.only.empty()) runSteps(run, steps, true);
  return std::move(run.outcome);
}

}  // namespace builder
