#pragma once
#include "base/id.hpp"

// What the codes in an army's row mean.

namespace armyType {
constexpr Id battle = "T1"_id;
constexpr Id caravan = "T2"_id;
constexpr Id explorers = "T3"_id;
constexpr Id transport = "T4"_id;
constexpr Id camp = "T5"_id;
constexpr Id tower = "T6"_id;
constexpr Id fortress = "T7"_id;
constexpr Id trap = "T8"_id;
constexpr Id ambush = "T9"_id;
constexpr Id exploring = "T10"_id;  // explorers who search where they stand
constexpr Id builders = "T11"_id;
constexpr Id bandits = "T12"_id;
constexpr Id buildingSite = "T13"_id;  // builders at work
constexpr Id loneOfficer = "T15"_id;
}  // namespace armyType

namespace armyStatus {
constexpr Id normal = "S1"_id;
constexpr Id encouraged = "S2"_id;
constexpr Id chaos = "S3"_id;
}  // namespace armyStatus

// The five units of an army: army->ArmyCount[armySlot::main].
namespace armySlot {
constexpr int leader = 0, lieutenant = 1, main = 2, counsellor = 3, spare = 4;
constexpr int count = 5;
}  // namespace armySlot

constexpr Id standardArmyStyle = "B002"_id;  // every city can raise it, every officer lead it

// The skills of officers that an army feels.
constexpr Id rallyingSkill = "S21"_id;
constexpr Id calmingSkill = "S22"_id;
constexpr Id marchingSkill = "S93"_id;
