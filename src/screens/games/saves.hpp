#pragma once

// The saves and autosaves, to go on with one. A running game ends only when the other has been read whole.
void openLoadGame();
// Writes the running game into a new save, or over an old one. For the planning phase.
void openSaveGame();
