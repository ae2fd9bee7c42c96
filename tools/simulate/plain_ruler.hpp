#pragma once
// A ruler of plain sense, who gives the same orders as a player and has no other means: he shows that the game can be won.

class StoryInfo;

// His orders for the round that is about to be played.
void giveOrders(StoryInfo& story);
