#pragma once
#include <functional>
#include <string>

#include "toolkit/global/messages.hpp"

// A line over the map that waits its turn among the messages, but not for the player: it goes by itself, or at a tap.
void announce(std::string content, std::function<void()> closed = {});

// A question that waits for no other: it opens over whatever is shown.
void askAtOnce(Message question);
