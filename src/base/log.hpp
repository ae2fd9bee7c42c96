#pragma once
#include <string_view>

// Appends a line with the time to the error log. Does nothing before the storage root is set; never fails.
void Log(std::string_view text);
