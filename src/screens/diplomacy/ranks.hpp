#pragma once
#include "store/records.hpp"

// What its next rank asks, and how far it has come.
void openRankDemands(Influence faction);
