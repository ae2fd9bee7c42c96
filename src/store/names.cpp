#include "store/names.hpp"

#include "base/lists.hpp"

template <class R> static std::string draw(Random& random, const std::vector<const R*>& rows, std::string R::*name) {
  if (rows.empty()) return "";
  const double last = static_cast<double>(rows.size() - 1);
  return rows[toInt(random.randomNumber(0, last))]->*name;
}

static Id sexOf(std::string_view sex) { return Id(sex.empty() ? "男" : sex); }

std::string getHeroFamilyName_Random(StoryInfo& story, Id culture) {
  const auto names = story.reference.hero_familyname.where([&](auto& row) { return row.CultureID == culture; });
  return draw(story.random, names, &FamilyNameRow::FamilyName);
}

std::string getHeroLastName_Random(StoryInfo& story, std::string_view sex, Id culture,
                                   const std::function<bool(const std::string&)>& suits) {
  const Id wanted = sexOf(sex);
  const auto names =
      story.reference.hero_lastname.where([&](auto& row) { return row.CultureID == culture && row.Sex == wanted; });
  const auto fitting = filtered(names, [&](const LastNameRow* row) { return suits(row->LastName); });
  return draw(story.random, fitting.empty() ? names : fitting, &LastNameRow::LastName);
}

std::string getHeroName2_Random(StoryInfo& story, std::string_view sex, Id culture) {
  const auto names = story.reference.hero_name2.where(
      [&, wanted = sexOf(sex)](auto& row) { return row.CultureID == culture && row.Sex == wanted; });
  const std::string first = draw(story.random, names, &CourtesyNameRow::Name2);
  const std::string second = draw(story.random, names, &CourtesyNameRow::Name3);
  return first + second;
}

Id getHeroPersonality_Random(StoryInfo& story) { return story.random.pick(story.reference.hero_personality).ID; }
Id getHeroAmbition_Random(StoryInfo& story) { return story.random.pick(story.reference.hero_ambition).ID; }
Id getHeroGift_Random(StoryInfo& story) { return story.random.pick(story.reference.hero_gift).ID; }
Id getHeroQuality_Random(StoryInfo& story) { return story.random.pick(story.reference.hero_quality).ID; }
