// Whoever builds one of these gives it a header of its own, and takes it out of these two files.
#include "realm/steward/to_come.hpp"

void refreshInfluenceCounsellorFunction(Influence) {}
void refreshInfluenceAssistantEffect(Influence) {}
void refreshInfluenceCounsellorFunction2Player(StoryInfo&) {}
