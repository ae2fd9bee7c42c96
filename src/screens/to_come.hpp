#pragma once
// A button whose window is still to be written calls notYet() with its title, which says so to the player.
#include <functional>
#include <string>
#include <string_view>

void notYet(std::string_view window);
// For a window of the queue after a turn: tells what has happened, and lets the queue go on.
void notYet(std::string_view window, const std::string& happened, std::function<void()> closed);
// What notYet() says, for a message that has more to tell.
std::string getNotYetText(std::string_view window);
