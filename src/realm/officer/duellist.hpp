#pragma once
#include <optional>
#include <string>

#include "store/records.hpp"

// An officer's duel figure, and how he enters a duel.

struct Duellist {
  Id hero, army, city;  // the caller says which army or city he fights for
  std::string name, sex, icon;
  double blood = 0, max_blood = 0;
  double intelligence = 0, max_intelligence = 500;  // what his moves are paid with
  double morale = 0, hero_power = 0, hero_intelligence = 0;
  double order = 0;  // the higher, the earlier he is sent out
  int power_mode = 0, defense_mode = 0, status = 0, chosen = 0, win = 0, lose = 0, selection = 0;
  Stock skill;
};
// None for one who takes no part in duels. The morale is his army's, or 100 in a city.
std::optional<Duellist> getProperty2Solo(Hero hero, double morale);

enum class DuelOutcome { none, won, lost };

std::string getHeroSoloName(Hero hero);
// What his figure gives his army: it never falls into chaos; it stays roused; it takes more captives.
bool isNoChaos2Solo(Hero hero);
bool isKeepExcited2Solo(Hero hero);
double getCatchPrisoner2Solo(Hero hero);
