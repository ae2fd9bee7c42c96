#pragma once
#include "store/information.hpp"
#include "store/records.hpp"

// Affairs of state that come to the player after a turn. `closed` runs exactly once, also when nothing can be opened.

void openEnvoyMission(StoryInfo& story, const news::EnvoyMission& mission, std::function<void()> closed);
void openStateName(Influence faction, std::function<void()> closed);
void openEmperorship(Influence faction, std::function<void()> closed);
void openArmyNaming(Army army, std::function<void()> closed);
