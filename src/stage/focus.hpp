#pragma once
// Working a window without the pointer.
#include <string>

namespace stage {

class Button;
class Node;

// Tab and Shift+Tab go through the buttons and fields below `top`, arrows to the nearest in their direction.
// The page keys scroll its first list, and so do Up and Down where they lead nowhere. False: the key did nothing.
bool steer(Node& top, const std::string& key);

Button* buttonWithKey(Node& top, const std::string& key);  // shown and in use; nullptr: none

}  // namespace stage
