#pragma once
// What a build team raises, how long that takes, and the beginning of the work.
#include "realm/throne/army/field_order.hpp"
#include "realm/world/city/codes.hpp"

namespace siteLook {
constexpr Id port = placeLook::builtPort, newTown = placeLook::canalStation, pass = placeLook::builtPass;
}

struct SitePlan {
  std::string name;  // "": there is no such kind of place
  std::string gain;  // what it is good for
  int days = 0;
  bool isNamedByRuler = false;
};
// The same team may be one that is not stored yet.
SitePlan getSitePlan(Army team);
// Every kind that a team may be formed for, but for ports and passes, which have commands of their own.
std::vector<Id> getSiteLooks(const StoryInfo& story);

// Whether the ground will do once the team has walked to that cell.
bool isFitSiteAt(Army team, MoveCell cell);
// Whether the way leads within reach of hostile walls, or of foes who are seen there: the team would strike them, and be
// wiped out.
bool leadsPastFoes(Army team, const Route& way);
// The way to the nearest such cell, by land and past no foe; none when there is none within some weeks' walk.
Route findWayToSite(Army team, MapPoint from);

// Its `give` begins the work under the plan's name. Where the ruler names the place, ask him and call beginSite instead.
FieldOrder orderBuilding(Army team);
void beginSite(Army team, const std::string& name);
