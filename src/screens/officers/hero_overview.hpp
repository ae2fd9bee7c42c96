#pragma once
// The parts of an officer's first page that a layout cannot know. Each fills its holder anew.
#include "stage/pieces.hpp"
#include "store/records.hpp"

void putAttributes(stage::Holder& holder, Hero hero);
void putAptitudes(stage::Holder& holder, Hero hero);
// Those that he knows best; when there are more than fit, the last place is a button that calls `showAll`.
void putArts(stage::Holder& holder, Hero hero, std::function<void()> showAll);
