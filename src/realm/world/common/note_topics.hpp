#pragma once

// What a line of a report is about: its info_type. The reports are grouped by these, in this order.
namespace noteTopic {

constexpr int happenings = 1;
constexpr int cityRank = 2;
constexpr int loans = 3;
constexpr int transport = 4;
constexpr int feats = 6;    // famous skills, and wars of trade
constexpr int errands = 7;  // inspections and stratagems
constexpr int investment = 8;
constexpr int shipping = 9;
constexpr int marches = 10;
constexpr int minting = 11;
constexpr int migration = 12;
constexpr int offspring = 13;
constexpr int officeHelp = 14;
constexpr int foreignTrade = 15;
constexpr int produce = 16;
constexpr int stoppedWorks = 17;
constexpr int academies = 18;
constexpr int ministers = 19;
constexpr int throne = 20;
constexpr int damage = 21;
constexpr int stateAffairs = 22;  // successions, mutinies, finished books
constexpr int experience = 23;
constexpr int prosperity = 24;  // the cities' money and growth
constexpr int conquest = 25;
constexpr int bandits = 26;  // blows dealt and taken in the fight with them
constexpr int blows = 27;    // in all other fights, tactics too
constexpr int other = 999;

}  // namespace noteTopic
