#pragma once
#include "store/records.hpp"

// How a lord and his officers get on between the turns.

// Every season: a lord of the computer who has few officers for his cities finds up to three more.
void getNewHero(Influence faction);
// Monthly: a ruler earns merit by the size of his realm, and his officers grow a step more like him.
void updateLeaderCredit(Influence faction);
void setFriendlyMatchLeader(Influence faction);
// Monthly: the computer's idle officers go to the main cities, most of them where most men are.
void refreshInfluenceMoveHero(Influence faction);
// Every season: the ablest official at the ruler's side teaches one of his children.
void refreshTeacherAndStudent(Influence faction);
