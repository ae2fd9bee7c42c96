#pragma once
#include "store/information.hpp"

// The player's answer to another faction's offer. A yes to one that has lost its ruler meanwhile changes nothing.
void answerOffer(StoryInfo& story, const news::Offer& offer, bool yes);
// The faction's ruler turns down an offer or a demand of that kind.
void declineOffer(Influence faction, news::Offer::Kind kind);
