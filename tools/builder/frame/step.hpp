// All that a step of the builder sees. A step is a function `void planX(Step&)` with a line in steps.cpp: it reads its
// content, reports faults, and says which files it makes. All steps and their jobs run at the same time.
#pragma once
#include <memory>
#include <mutex>
#include <optional>

#include "builder/frame/cache.hpp"

namespace builder {

struct Job {
  std::string name;  // unique in its step, for messages and `--only`: best the path of what it makes
  Key key;           // of all that it reads and of the code that makes it; the name counts by itself
  // Writes files below an empty folder, as they are to lie below the asset folder. Called on any thread, after the plan
  // has returned, and only when the cache lacks the key. What it throws is a fault.
  Make make;
  double seconds = 0.1;  // roughly: long jobs are begun first
};

class Step {
 public:
  // A source, by its path below content/.
  virtual fs::path content(const fs::path& name) const = 0;
  // The asset folder, to be read by checks, which run when all other steps have ended.
  virtual const fs::path& assets() const = 0;

  virtual void add(Job) = 0;
  // For what is cheaper made than looked up. The path is below the asset folder; an unchanged file is not touched.
  virtual void write(const std::string& path, std::string_view bytes) = 0;
  // For work that jobs or other steps build upon: runs the job now, unless the cache has it or somebody is at it, and
  // returns its folder, to be read only. Its files do not become assets.
  virtual fs::path intermediate(const Job&) const = 0;
  // "content/tables/hero.jsonl:12: no such city". The build goes on and fails in the end; throwing also ends the step.
  virtual void fault(const std::string& message) = 0;
  // Calls work(0) to work(count - 1) on as many threads as the build may use. Rethrows the first exception.
  virtual void inParallel(size_t count, const std::function<void(size_t)>& work) const = 0;

 protected:
  ~Step() = default;
};

// Something costly that several jobs need: computed by the first that asks, and never if all are cached. Copies share it.
template <class T> class Shared {
 public:
  explicit Shared(std::function<T()> compute) : state(std::make_shared<State>()) {
    state->compute = std::move(compute);
  }
  const T& operator*() const {
    const std::lock_guard lock(state->mutex);
    if (!state->value) state->value.reset(new T(state->compute()));
    return *state->value;
  }
  const T* operator->() const { return &**this; }

 private:
  struct State {
    std::function<T()> compute;
    std::unique_ptr<T> value;
    std::mutex mutex;
  };
  std::shared_ptr<State> state;
};

}  // namespace builder
