#pragma once
// Making the data folder ready for this build.
#include <functional>

// Copies the shipped lists into the data folder and brings the data packages up to date, asking the player first.
// Calls `ready`, unless he declines or a download fails: then the application ends.
void initFiles(std::function<void()> ready);

// Notes that this build has run.
void updateGameComplete();
