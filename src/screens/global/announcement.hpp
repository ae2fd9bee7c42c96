#pragma once
#include <functional>
#include <string>

#include "screens/global/messages.hpp"

// A line over the map that waits its turn among the messages, but not for the player: it goes by itself, or at a tap.
void announce(std::string content, std::function<void()> closed = {});

// A question whose yes does harm. The buttons say what the answers do, and the gentle one is the main one.
void confirmHarm(Message question, std::string yes, std::string no);

// A question that waits for no other: it opens over whatever is shown. With words for its buttons, its yes does harm.
void askAtOnce(Message question, std::string yes = "", std::string no = "");
