#pragma once
// Every shared dialog with something in it. None changes the game: what is answered is only said in an alert.
#include <vector>

struct Sample {
  const char* name;  // of its button, for scripts
  const char* label;
  void (*open)();
  bool needsGame = false;
};
const std::vector<Sample>& allSamples();
