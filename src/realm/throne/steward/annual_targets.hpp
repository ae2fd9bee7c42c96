#pragma once
#include <string_view>
#include <vector>

#include "store/information.hpp"
#include "store/records.hpp"

// The thirteen targets that the player may set his faction for a year, faction->extra.annual_target. Kinds count from
// 1; any other kind reads as flat and empty, and is not written.

inline constexpr int annualTargetCount = 13;
enum class TargetLevel { flat, low, middle, high };
// How a target's measure is held against its base.
enum class TargetTest {
  gain,    // so many more
  growth,  // so many per cent more
  ceiling  // a per cent that must not be passed; the base does not count
};

TargetLevel getInfluenceAnnualTargetLevel(Influence faction, int kind);
void setInfluenceAnnualTargetLevel(Influence faction, int kind, TargetLevel level);
// What the target asks for at its present level.
std::string_view getInfluenceAnnualTargetText(Influence faction, int kind);
TargetTest getAnnualTargetTest(int kind);
// How hard the whole plan is, 1 to 3.
int getMainLevel2InfluenceAnnualTarget(Influence faction);

// What the year's end would be held against if the plan began now.
double measureAnnualTargetBase(Influence faction, int kind);
// The plan begins; or there is none this year.
void confirmAnnualTargets(Influence faction);
void stopAnnualTargets(Influence faction);

// All thirteen as they stand now.
std::vector<news::TargetStanding> getAnnualTargetStandings(Influence faction);
// The years that were judged, the latest first.
std::vector<TargetEntry> getInfluenceAnnualTargetRecords(Influence faction);
