#pragma once
// Escape, the right button and a phone's back key.

/// One step back: closes what is on top if it may be closed, or leaves the choosing of a path, or else offers to end
/// the turn or to quit.
void doBackAction();

void askToExit();
void askToEndTurn();
