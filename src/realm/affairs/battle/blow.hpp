#pragma once
#include "realm/affairs/battle/combatant.hpp"
#include "store/map_event.hpp"

struct ArmySkillRow;

// A plain blow or a tactic that is worked out, and has not landed yet.
struct Blow {
  struct Hit {
    Combatant target;
    Impact::Outcome outcome = Impact::hit;
    double damage = 0;  // below 0: wounded who return
  };
  Combatant by;
  const ArmySkillRow* tactic = nullptr;
  std::vector<Hit> hits{};  // the first may answer
  bool isDouble = false;
};
