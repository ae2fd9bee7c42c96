#pragma once
#include <string>
#include <string_view>

// Names and messages are put into rich text, where a "<" of theirs could begin a colour. So whatever a player types and
// whatever a file or a service brings passes here once, as it enters the game; inside it, every name is plain.
std::string withoutMarkup(std::string_view words);

// The same for what stands in one line, on a plate or in a list.
std::string asName(std::string_view words);
