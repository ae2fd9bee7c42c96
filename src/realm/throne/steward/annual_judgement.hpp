#pragma once
#include "store/records.hpp"

// The year's end: with all thirteen targets met, officers and cities thrive and treasures come; else both lose heart.
void judgeAnnualTargets(Influence faction);
