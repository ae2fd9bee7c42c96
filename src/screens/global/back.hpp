#pragma once
// Escape, the right button and a phone's back key.
#include <string>

// One step back: closes a message, or leaves the choosing of a path, or closes the top window if it may be closed, or
// else offers to end the turn or to quit. The turn only by the right button: who closes windows with Escape presses it
// once more than he needs. Escape alone also says no to a question whose no does nothing, and presses the cross of a
// window that waits for a decision.
void doBackAction(bool byButton);

// Asks nothing while something is still to be read or watched.
void askToEndTurn(const std::string& question);
