#pragma once

// A new game: first the scenario, then the faction.
void openNewStory();
