#include <cstdio>
#include <random>

#include "base/log.hpp"
#include "screens/start/game.hpp"
#include "stage/screen.hpp"

int main() {
  try {
    stage::Screen screen(APPNAME);
    const Game game(screen, {.seed = std::random_device()(), .timesItsWork = true});
    runToItsEnd(screen);
    return 0;
  } catch (const std::exception& error) {
    Log(std::string(" ") + error.what());
    std::fprintf(stderr, "%s: %s\n", APPNAME, error.what());
    return 1;
  }
}
