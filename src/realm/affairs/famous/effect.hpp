#pragma once
#include <optional>
#include <string>
#include <vector>

#include "store/map_point.hpp"
#include "store/records.hpp"

// What a famous skill does: the Effect of its row.
struct FamousEffect {
  // On all targets within a range.
  double range = 0;
  Json object;  // whom: the number 0 allied armies, 1 hostile armies, 2 foreign cities
  double min_damage = 0, max_damage = 0, army_change = 0, morale_change = 0;
  std::optional<double> hurt_change;
  Id set_status, hero_status;
  double hero_status_count = 0;
  double chengfang_change = 0;  // also on the user's own city
  // On his own city.
  double army_add = 0, hunt_recover = 0, hero_recover = 0, area_add = 0, people_add = 0, shengyu_add = 0;
  Map<double> speciality_add;
  std::vector<Id> weapon_add, speciality;
  static void fields(Fields& f);
};

// One use of a skill.
struct FamousUse {
  Hero user;
  std::string name;
  FamousEffect effect;

  // Tells the player, or notes among the others' news, that somebody has felt the skill and how.
  void report(bool isPlayers, const std::string& who, const std::string& how, MapPoint where) const;
};

// The phrases that say what a skill has done to one target.
struct Phrases : std::vector<std::string> {
  // "人口增加500" or "人口减少500"; nothing for no change.
  void addChange(const std::string& what, double change, std::string_view loss = "减少");
};

// Strikes everything of the skill's kind of target around a point. Returns their names: none when there is none.
std::vector<std::string> applyToArea(const FamousUse& use, MapPoint centre);
// Whether those targets are the enemy's armies.
bool isAgainstArmies(const FamousEffect& effect);

// Changes a city, but for the goods that it can make; teachGoods does that.
Phrases applyToCity(const FamousEffect& effect, City city);
void teachGoods(const FamousEffect& effect, City city, Phrases& phrases);
