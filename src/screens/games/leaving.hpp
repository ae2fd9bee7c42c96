#pragma once
// How a player leaves, and what then becomes of the game that he plays.
#include <string>

// Out of the program, or back to the front cover. The question says where the game will go on, or what will be lost.
void askToExit(const std::string& question);
void askToReturn();

// For when nobody can be asked, as when the system ends the program.
void keepUnasked();

// A window that holds work which no file holds yet.
class UnsavedWork {
 public:
  virtual ~UnsavedWork() = default;
  virtual std::string loss() const = 0;  // what the player is told before he leaves; empty when there is none
};
