#pragma once
#include "store/records.hpp"

// The cities along the great wall.
inline constexpr Id ARRAY_CITY_GREATWALL[] = {"C2473"_id, "C2442"_id, "C2422"_id, "C2436"_id, "C2435"_id,
                                              "C2304"_id, "C2305"_id, "C2388"_id, "C562"_id,  "C796"_id,
                                              "C842"_id,  "C970"_id,  "C946"_id,  "C933"_id,  "C957"_id,
                                              "C978"_id,  "C998"_id,  "C1015"_id, "C997"_id,  "C2501"_id};

// The building of the great wall. Every ten days this instalment falls due; one that is not paid costs ten days.
struct GreatWallWork {
  Id influence;
  Amount money, food;
  Stock speciality;
  static void fields(Fields& f);
};
void refreshGreatWall(Action action);
// What it will take in the coming round; nothing while the faction builds none, or lacks something.
GreatWallWork getRoundsGreatWall(Influence builder);
