#pragma once
#include "store/records.hpp"

// The round's check that the faction has a ruler and the means to exist; false when it has been ended.
bool setSuccession(Influence faction);
// Who succeeds the ruler by birth: the crown prince, or the eldest son in service.
Hero getHeirOfTheBlood(Influence faction);
// Whether he can be named heir: kings and emperors can only name a child of their own.
bool mayInherit(Influence faction, Hero heir);
// Installs the named heir, or else the crown prince, the eldest son or the strongest officer; false when there is none.
bool setSuccessionLeader(Influence faction, Id heir = {});

// An army, or a city to enter.
bool hasGroundToStandOn(Influence faction);
// It has no officer left, or no ground to stand on.
bool isInfluenceTerminal(Influence faction);
// Ends the faction and removes it; its record stays readable. Safe to call again while it is ending. `stormed`: the last
// of its cities, which has just fallen to the victor.
void setInfluenceTerminal(Influence faction, City stormed = {});
