#pragma once
#include <vector>

#include "realm/world/officer/duellist.hpp"

// What a duellist can do in a round, what that costs and is worth, and what the computer does.

enum class DuelAction { attack = 1, doubleHit, defend, gather, skill, quit };

struct DuelMove {
  DuelAction action = DuelAction::attack;
  Id skill;  // of DuelAction::skill
};

inline constexpr double doubleHitCost = 30;

// The strategy that a skill of his takes.
double getDuelSkillCost(const Duellist& fighter, Id skill);
// The skills that he knows and that are of use in a fight, each once.
std::vector<Id> getDuelSkills(const Duellist& fighter);
// Whether the skill heals and heartens its user instead of striking; and the blood that it gives him.
bool isSelfSkill(const Duellist& fighter, Id skill);
double getDuelHealing(const Duellist& fighter, Id skill);

bool isHeroDoubleHitEnabled(const Duellist& fighter);
// Whether he can afford any skill.
bool isHeroSkillEnabled(const Duellist& fighter);

// A blow takes as much blood as its attack exceeds the other's defence.
struct DuelValues {
  double attack = 0, defence = 0;
};
DuelValues rollDuelValues(const Duellist& fighter, DuelMove move);
// The same with middling luck. Nothing is drawn.
DuelValues expectDuelValues(const Duellist& fighter, DuelMove move);

// The computer's move. It pays for picking a skill, beyond what the round will take for using it.
DuelMove chooseDuelMove(Duellist& fighter);
