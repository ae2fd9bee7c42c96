#pragma once
#include <optional>
#include <string>

#include "store/records.hpp"

// An officer's duel figure, and how he enters a duel.

// Who has fallen is hurt the worse, the further below nothing his blood has sunk.
enum class DuelStatus { standing, withdrawn, fallen, fallenHard, crushed };

// An officer in one series of bouts, which ends within the turn.
struct Duellist {
  Hero hero;
  Army army;  // that he was called from, if any
  double blood = 0, max_blood = 0;
  double intelligence = 0, max_intelligence = 500;  // 策略值, what his moves are paid with
  double morale = 0;
  double order = 0;                               // the higher, the earlier he is sent out
  bool power_mode = false, defense_mode = false;  // he has gathered power, or defended, since he last struck
  DuelStatus status = DuelStatus::standing;
  int win = 0, lose = 0;

  bool stands() const { return status == DuelStatus::standing; }
  bool hasFallen() const { return status >= DuelStatus::fallen; }
};
// The strength left to one who was beaten down: he rests until the turn has ended. 0 is for one who never fights.
constexpr double beatenDown = 1;
// None for one who takes no part in duels. The morale is his army's, or 100 in a city.
std::optional<Duellist> getProperty2Solo(Hero hero, double morale);

enum class DuelOutcome { none, won, lost };

// What his figure gives his army: it never falls into chaos; it stays roused; it takes more captives.
bool isNoChaos2Solo(Hero hero);
bool isKeepExcited2Solo(Hero hero);
double getCatchPrisoner2Solo(Hero hero);
