#pragma once
#include <optional>
#include <vector>

#include "store/records.hpp"

struct AchievementTier;

// What the achievements ask about a faction, gathered at one moment.
struct FactionMeasures {
  Influence faction;

  // arms
  double armycount = 0;                            // in armies and garrisons
  double annihilation = 0, annihilation_city = 0;  // by the armies that it has now
  Stock armycount_style, armyboat;                 // men by kind of troops, and of boats
  // standing
  double league_count = 0, foreign_attached_count = 0, capitulations = 0, peace_days = 0;
  double item_count = 0, offical_count = 0;
  std::vector<Hero> family;  // of its ruler, in its service, without himself
  double family_count = 0;
  std::vector<Id> area;    // the regions that it holds whole
  double whole_areas = 0;  // of the thirteen
  // works
  std::vector<Id> engineering;
  double engineering_count = 0, way_count = 0, ship_count = 0, ship_gain = 0;
  // cities, as they are
  double people = 0, people_max = 0, capital_count = 0, boom_liangzhou = 0, city_food_days = 0;
  // a year's figures
  double food_produce = 0, food_tax = 0, tax_add = 0, use_spend = 0, make_coin = 0;
  double economy = 0, economy_greatwall = 0;
  // since the last year began
  double area_add = 0, people_add = 0, boom_add = 0;
};

FactionMeasures measureFaction(Influence faction);

// What stands against the tier's target: an amount, or 1 and 0 for a rank or a work. Nothing for a season's income,
// which only the rule that collects it knows.
std::optional<double> getTierMeasure(const FactionMeasures& measures, const AchievementTier& tier);
