#pragma once
// All factions beside the map of who holds what.
void openFactionList();
