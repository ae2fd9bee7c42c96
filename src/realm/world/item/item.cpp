#include "realm/world/item/item.hpp"

#include "base/lists.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/officer/age.hpp"
#include "store/story.hpp"

Hero getEquipment2Hero(Item item) {
  const Hero holder = item.holder();
  return isBorn(holder) ? holder : Hero();
}

std::string getStyle(Item item) { return item.story().reference.item_style[item->StyleID].Name; }

std::vector<std::string> getSkillName(Item item) {
  std::vector<std::string> names;
  for (Id id : item->extra.skill)
    if (const ArmySkillRow& skill = item.story().reference.army_skill[id]; skill.ID) names.push_back(skill.Name);
  return names;
}

bool isHaveSkill(Item item, Id skill) { return contains(item->extra.skill, skill); }

void addSkill(Item item, Id skill) {
  if (skill) addOnce(item.edit().extra.skill, skill);
}

void clearSkill(Item item, Id skill) {
  if (skill) std::erase_if(item.edit().extra.skill, [&](Id taught) { return !taught || taught == skill; });
}

Item addItem(StoryInfo& story, ItemRow row) {
  if (!row.ID) row.ID = story.freshId(story.items, "IN");
  return story.items.add(std::move(row));
}

bool deleteItem(Item item) {
  if (!item) return false;
  removeItem(item.holder(), item);
  item.story().items.remove(item);
  return true;
}

void discoverItem(Item item, Influence finder) {
  ItemRow& row = item.edit();
  row.InfluenceID = finder->ID;
  row.CityID = {};
  row.PositionX = row.PositionY = 0;
  row.DiscoverType = 0;
  row.isShow = 1;
}
