#pragma once
#include <functional>

#include "stage/list.hpp"
#include "stage/put.hpp"
#include "store/records.hpp"

// Portraits side by side, so many to a row of the list; a tap opens the officer's details. `finish` writes on the card
// of that number: `below` is the room under the portrait.
using CardFinish = std::function<void(const stage::Put& card, stage::Box below, std::size_t number)>;
void putOfficerCards(stage::List& list, const std::vector<Hero>& heroes, std::size_t perRow, CardFinish finish);
