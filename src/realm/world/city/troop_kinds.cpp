#include "realm/world/city/troop_kinds.hpp"

#include "base/lists.hpp"
#include "realm/world/army/codes.hpp"
#include "store/story.hpp"

std::vector<Id> getArmyStyle(City city) {
  std::vector<Id> styles{standardArmyStyle};
  if (city->SpecialArmy) addOnce(styles, city->SpecialArmy);
  for (Id style : city->ArmyStyle)
    if (style) addOnce(styles, style);
  return styles;
}

bool isHaveArmyStyle(City city, Id style) { return contains(getArmyStyle(city), style); }

void addArmyStyle(City city, Id style) {
  if (!city.story().reference.army_style.has(style) || isHaveArmyStyle(city, style)) return;
  std::vector<Id> styles = getArmyStyle(city);
  std::erase(styles, city->SpecialArmy);
  styles.push_back(style);
  city.edit().ArmyStyle = std::move(styles);
}

void addBoatStyle(City city, Id style) {
  if (style) addOnce(city.edit().BoatStyle, style);
}
