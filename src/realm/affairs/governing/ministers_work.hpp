#pragma once
#include "store/records.hpp"

// Every round: the player's ministers carry out in one of his places those commands that fall due there.
void refreshInfluenceAssistantEffect(City city);
