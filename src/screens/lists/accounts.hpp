#pragma once
// The player's money and food: what the last turn brought, and what is to be expected.
void openInfluenceMoney();
void openInfluenceFood();
