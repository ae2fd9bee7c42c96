#pragma once
#include "realm/world/faction/codes.hpp"
#include "store/records.hpp"

// The terms on which a new game begins. The eight levels are not among them: they are plain rules of the game, and two
// of them, earth_level and coin_level, must be set before the terms are applied.

enum class Bonus { none, fifth, half };
enum class Leagues { asTheyAre, withPlayer, againstPlayer };

struct Difficulty {
  bool nNoDead = false;  // nobody dies of age
  Bonus nAddMoney = Bonus::none, nAddFood = Bonus::none;
  bool nEnemyCapitalMaxProperty = false;
  Leagues nEnemyLeague = Leagues::asTheyAre;
  Id nFarmLandSystem = landSystem::wellFields;
  bool nNeedResource = true;  // goods are made from other goods
};

// After prepareGame. It also fills the cities' treasuries and opens the officers' records of service.
// It does nothing a second time, nor in a game that is only watched.
void applyDifficulty(StoryInfo& story, const Difficulty& choices);

// What a bonus adds to that much money or food.
double amountOf(Bonus bonus, double stock);
// The factor 1 to 2 that earth_level and coin_level stand for.
double getPlentyFactor(double level);
