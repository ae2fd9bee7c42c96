#include "screens/start/play.hpp"

#include <random>

#include "screens/start/cover.hpp"

namespace fs = std::filesystem;

TemporaryFolder::TemporaryFolder() {
  std::random_device chance;
  do path_ = fs::temp_directory_path() / fmt::format("kaldora3-{:08x}", chance());
  while (!fs::create_directory(path_));
}

TemporaryFolder::~TemporaryFolder() {
  std::error_code leftToTheSystem;
  fs::remove_all(path_, leftToTheSystem);
}

Play::Play(const Launch& launch, stage::Size screen) : host(screen), game(host, launch), driver(host) {
  driver.commands["skip"] = [this](const std::string&) {
    if (global().openningContainer.children().empty()) throw stage::StepFailed("no splash is shown");
    openFrontCover();
    driver.settle();
    host.stage().advance(coverFadeSeconds * 1000);
  };
  driver.commands["close"] = [this](const std::string&) { host.closeAsked(); };
  driver.settle();
}
