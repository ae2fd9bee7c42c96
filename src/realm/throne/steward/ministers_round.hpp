#pragma once
#include "store/records.hpp"

// Every round: the commands of the player's ministers that concern the whole faction and are due. Those that concern
// one city, one army or one neighbour act where that is refreshed.
void refreshInfluenceAssistantEffect(Influence faction);
