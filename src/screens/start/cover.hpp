#pragma once

constexpr double coverFadeSeconds = 1;

// Takes the place of whatever opening screen is shown.
void openFrontCover();
// For the windows that start or load a game.
void closeFrontCover();
