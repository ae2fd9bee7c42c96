#pragma once
// Escape, the right button and a phone's back key.
#include <string>

// One step back: closes a message, or leaves the choosing of a path, or closes the top window if it may be closed, or
// else offers to end the turn. That only by the right button: who closes windows with Escape presses it once more than
// he needs. Escape alone also says no to a question whose no does nothing, and presses the cross of a window that waits
// for a decision. False: the one step left is out of the program.
bool doBackAction(bool byButton);

// A window that can take the step within itself, as out of a guide that lies over it.
class StepsBack {
 public:
  virtual ~StepsBack() = default;
  virtual bool stepBack() = 0;  // false: the step is meant for the window
};

// Asks nothing while something is still to be read or watched.
void askToEndTurn(const std::string& question);
