#pragma once
// The first decision of a new game.

// Asks for the terms of the running game, and applies them when it closes. It does not open for a watcher, nor once
// the terms are set.
void openGameLevel();
