#pragma once
// Escape, the right button and a phone's back key.

// One step back: closes a message, or leaves the choosing of a path, or closes the top window if it may be closed, or
// else offers to end the turn or to quit.
void doBackAction();

void askToExit();
void askToEndTurn();
