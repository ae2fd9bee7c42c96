#pragma once
// The real game without a display, played by script: for the driver, the tests and the benchmarks.
// It knows the commands of stage/driver.hpp, and:
//   skip    past the splashes, to the front cover
//   close   the cross of the system's window
#include "screens/start/game.hpp"
#include "stage/driver.hpp"

/// A new folder among the temporary ones, removed with all in it.
class TemporaryFolder {
 public:
  TemporaryFolder();
  ~TemporaryFolder();
  TemporaryFolder(const TemporaryFolder&) = delete;
  const std::filesystem::path& path() const { return path_; }

 private:
  std::filesystem::path path_;
};

class Play {
 public:
  explicit Play(const Launch& launch, stage::Size screen = {1920, 1080});
  stage::Headless host;
  Game game;
  stage::Driver driver;
};
