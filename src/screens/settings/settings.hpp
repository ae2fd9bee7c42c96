#pragma once

// The player's settings. Every change holds, and is saved, at once.
void openGameSetting();
