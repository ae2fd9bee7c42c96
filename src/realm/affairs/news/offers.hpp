#pragma once
#include "store/information.hpp"

// The player's answer to another faction's offer. A yes to one that has lost its ruler meanwhile changes nothing.
void answerOffer(StoryInfo& story, const news::Offer& offer, bool yes);
// The faction's ruler says no, in his words for that situation.
void sayNo(Influence faction, Id situation);
