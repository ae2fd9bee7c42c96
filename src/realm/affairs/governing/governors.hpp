#pragma once
// Who governs the computer's places, and what governors do from month to month.
#include "store/records.hpp"

// When a game begins: a main city of the computer that has no governor gets a newly made one.
void setCityLeader2AI(City city);
// A place of the computer fills its empty post: from its officials, from another city, or with a newly made man.
void refreshCityLeader(City city);

// The governor of a main city earns merit by its size.
void updateLeaderCredit(City city);
// The computer's governor may employ a free man of his city who is like him.
void setEmployHeroAI(City city);
// A great scholar among the player's officials teaches his city farming and pottery. Says whether it learnt anything.
bool getNongGengZhiTao(City city);
