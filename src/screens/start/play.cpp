#include "screens/start/play.hpp"

#include "screens/start/cover.hpp"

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
