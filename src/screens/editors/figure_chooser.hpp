#pragma once
#include <functional>

#include "store/records.hpp"

// The figures of duels with what they bring, a page at a time. Closing without a choice calls nothing.
void openSelectSolo(Hero sitter, std::function<void(Id figure)> chosen);
