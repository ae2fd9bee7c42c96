// The one list of what is still to come. Each process is declared in the to_come.hpp of its subject; whoever builds it
// moves the declaration into a header of its own and takes the line out of this list.
#include "realm/to_come.hpp"

#include "realm/battle/to_come.hpp"
#include "realm/computer/to_come.hpp"
#include "realm/court/to_come.hpp"
#include "realm/diplomacy/to_come.hpp"
#include "realm/duel/to_come.hpp"
#include "realm/events/to_come.hpp"
#include "realm/governing/to_come.hpp"
#include "realm/life/to_come.hpp"
#include "realm/steward/to_come.hpp"
#include "realm/trade/to_come.hpp"

static std::vector<ToCome>& list() {
  static std::vector<ToCome> all;
  return all;
}

const std::vector<ToCome>& stillToCome() { return list(); }

// Defines the process so that it answers "nothing happened", and enters it into the list.
#define TO_COME(subject, Result, name, parameters) \
  Result name parameters { return Result(); }      \
  [[maybe_unused]] static const ToCome& JOIN(entry, __LINE__) = list().emplace_back(ToCome{#subject, #name})
#define JOIN(a, b) JOIN_NOW(a, b)
#define JOIN_NOW(a, b) a##b

// clang-format off

// ---- Battle on the map
TO_COME(battle, bool, chooseTargetAndAttack, (Army));

// ---- The computer's decisions
TO_COME(computer, bool, makeThief2City, (City, double));

// ---- The emperor's court

// ---- Diplomacy, rank and offices

// ---- Duels

// ---- Events of the realm

// ---- Governors, facilities and works

// ---- Birth, growth, prison and death

// ---- Counsellor, ministers and achievements

// ---- Caravans, ships and trading houses
