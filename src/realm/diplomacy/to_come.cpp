// Whoever builds one of these gives it a header of its own, and takes it out of these two files.
#include "realm/diplomacy/to_come.hpp"

bool refreshInfluenceLeague(Influence) { return {}; }
void updateInfluenceLevel(Influence) {}
void refreshInfluenceConfermentEffect2Season(Influence) {}
void refreshInfluenceConfermentEffect2Month(Influence) {}
void refreshAttachedInfluence(Influence) {}
void refreshChaoGong(Influence) {}
void refreshInfluenceLeagueAction(Influence) {}
void refreshInfluenceLeagueAction2Trade(Influence) {}
