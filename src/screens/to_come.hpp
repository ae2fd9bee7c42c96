#pragma once
// A button whose window is still to be written calls notYet() with its title, which says so to the player.
#include <string>
#include <string_view>

void notYet(std::string_view window);
// What notYet() says, for a message that has more to tell.
std::string getNotYetText(std::string_view window);
