#include "store/fixed_data.hpp"

#include "base/lists.hpp"

namespace {

struct Correction {
  std::vector<Id> scenarios;
  Id hero;
  void (Hero::*write)(std::vector<Id>) const;
  std::vector<Id> value;
};

std::vector<Correction> corrections() {
  const std::vector<Id> siblings{"SP02"_id, Id("Hx04"), Id("Hx05")};  // they share their officers
  return {
      {siblings, "H2"_id, &Hero::personal_skills, {"J01"_id, "J02"_id, "J37"_id, "J13"_id}},
      {siblings, "H41"_id, &Hero::army_style_building, {"B005"_id}},
      {siblings, "H136"_id, &Hero::army_style_building, {"B039"_id, "B016"_id}},
  };
}

}  // namespace

void fixedData(StoryInfo& story) {
  for (const Correction& correction : corrections())
    if (contains(correction.scenarios, story.config->ID))
      (story.heroes[correction.hero].*correction.write)(correction.value);
}
