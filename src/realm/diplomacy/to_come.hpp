#pragma once
#include "store/records.hpp"

// Diplomacy, rank and offices: processes that are called in their place and do nothing yet.

bool refreshInfluenceLeague(Influence faction);
void updateInfluenceLevel(Influence faction);
void refreshInfluenceConfermentEffect2Season(Influence faction);
void refreshInfluenceConfermentEffect2Month(Influence faction);
void refreshAttachedInfluence(Influence faction);
void refreshChaoGong(Influence faction);
void refreshInfluenceLeagueAction(Influence faction);
void refreshInfluenceLeagueAction2Trade(Influence faction);
