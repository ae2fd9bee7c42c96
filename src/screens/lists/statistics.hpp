#pragma once
// The realm in figures: its factions, its best officers, the player's years and battles.
#include "toolkit/tables/key_figures.hpp"

class StoryInfo;

void openInformationStatistics(const StoryInfo& story);
std::vector<KeyFigure> realmFigures(const StoryInfo& story);
