#pragma once
#include "store/records.hpp"

// Every season a famous player of the heartland is visited by a lord who shares a district with him. A friend brings
// goods, merchants or a mine, or deals in grain; any other offers money.
void refreshChaoGong(Influence faction);
