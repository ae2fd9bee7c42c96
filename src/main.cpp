#include <cstdio>
#include <random>

#include "base/log.hpp"
#include "screens/games/saving.hpp"
#include "screens/start/game.hpp"
#include "stage/screen.hpp"

static void play(stage::Screen& screen) {
  try {
    screen.run();
  } catch (...) {
    rescueGame();
    throw;
  }
}

int main() {
  try {
    stage::Screen screen(APPNAME);
    const Game game(screen, {.seed = std::random_device()(), .timesItsWork = true});
    play(screen);
    return 0;
  } catch (const std::exception& error) {
    Log(std::string(" ") + error.what());
    std::fprintf(stderr, "%s: %s\n", APPNAME, error.what());
    return 1;
  }
}
