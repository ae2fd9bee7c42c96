#include "store/families.hpp"

Id addHeroFamily(StoryInfo& story, FamilyRow family) {
  family.ID = story.freshId(story.families, "F");
  return story.families.add(std::move(family)).ID;
}

void clearHeroFamily(StoryInfo& story, Id family) {
  story.families.removeIf([&](const FamilyRow& row) { return row.ID == family; });
}
