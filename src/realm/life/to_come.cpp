// Whoever builds one of these gives it a header of its own, and takes it out of these two files.
#include "realm/life/to_come.hpp"

void addHeroChild(Hero) {}
void refreshChildrenStatus(Hero) {}
void setFriendly2CityLeader(Hero) {}
void refreshHeroProperty2InfluenceExamination(Hero) {}
void setDeath(Hero) {}
void refreshPrisoner(Hero) {}
void refreshHeroFamily(StoryInfo&) {}
void doHeroFamily(StoryInfo&) {}
void doLeaderMakeChild(StoryInfo&) {}
void doInfluencChildrenEducation(StoryInfo&) {}
void refreshPrisoner2PlayerHonor(StoryInfo&) {}
