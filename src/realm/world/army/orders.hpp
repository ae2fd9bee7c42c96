#pragma once
#include <string>
#include <vector>

#include "realm/world/army/codes.hpp"
#include "store/records.hpp"

// What an army is about to do. It has one order, whoever gave it: the player, a rule or the computer. A new one
// replaces the whole of it, so that no older goal leads the army astray. Nothing else writes the columns that keep it.

struct ArmyOrder {
  enum Kind {
    wait,
    march,     // into the goal, which is one of its own cities; without a goal, to the end of the way
    retreat,   // the same, and the player's army lets itself be drawn into no fight
    patrol,    // the same, and to and fro from then on
    attack,    // the goal is a city
    pursue,    // the goal is an army
    campaign,  // an attack for which it sets out anew whenever a turn finds it in a city; it rests once that is won
  };
  Kind kind = wait;
  Id goal = {};
  Route way = {};             // what is left of it; without one it finds its own
  std::vector<Id> next = {};  // the cities to attack after the goal
};

inline bool isAttack(const ArmyOrder& order) {
  return order.kind == ArmyOrder::attack || order.kind == ArmyOrder::pursue;
}

ArmyOrder getOrder(Army army);
// The city of its campaign, which stands until the player withdraws it. It rests while that city cannot be attacked: once
// it is won, or while it belongs to a friend, at whose gates the army would only stand about.
City getStandingOrder(Army army);
void setOrder(Army army, const ArmyOrder& order);
void clearArmyAction(Army army);
// What its order itself leads to: a patrol or a campaign goes on behind it.
void followOrder(Army army, const ArmyOrder& order);

// ---- while it carries out its order ----

// Gives it a new route and starts its trail anew. False, and nothing changes, when the route is empty.
bool setMovePath(Army army, Route route);
// The first cell of its route has become the last one of its trail.
void passCell(Army army);
void halt(Army army);
// It fights again.
void endRetreat(Army army);
// A place that bars its way is taken before the goal.
void attackFirst(Army army, City obstacle);
// Of the cities that it is to attack after that, these are left: it turns to the first.
void attackNext(Army army, std::vector<Id> left);
// The goal is gone, or no enemy's any more.
void forgetGoal(Army army, Id goal);
// What it does at the end of its way, whichever that is.
void setReachAction(Army army, ReachAction action);

// Whether it was sent to attack that city, though a place that bars its way may come first.
bool isSentAgainst(Army army, Id city);
// Whether what it was sent to still exists.
bool hasTarget(Army army);
// Not when others of its faction have taken its target already.
bool isOnAttack(Army army);
// What it is to do, in a few words: "进攻宛", "待命"; and what it does now, which may be to rest in a camp before that.
std::string describeOrder(Army army);
std::string describeErrand(Army army);
