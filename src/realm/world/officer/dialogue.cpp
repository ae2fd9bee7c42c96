#include "realm/world/officer/dialogue.hpp"

#include "base/text.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "store/dialogue.hpp"
#include "store/story.hpp"

namespace {

constexpr int youngVoiceBelow = 30;

std::vector<HeroRow> makeNameless() {
  struct Part {
    const char *first, *second, *portrait;
  };
  static constexpr Part parts[] = {{"官", "员", "H213"},   {"随", "从", "H247"}, {"随", "从", "H330"},
                                   {"门", "卫", "menwei"}, {"商", "人", "H500"}, {"商", "人", "H459"},
                                   {"农", "民", "H502"},   {"工", "匠", "H503"}, {"掌", "柜", "H504"},
                                   {"校", "尉", "H505"},   {"仕", "官", "H506"}};
  std::vector<HeroRow> rows;
  for (const Part& part : parts) {
    HeroRow& row = rows.emplace_back();
    row.ID = Id("speaker" + std::to_string(rows.size()));
    row.FamilyName = part.first;
    row.Name = part.second;
    Hero(&row).ThumbPath(Id(std::string("images/role/promote/") + part.portrait));
  }
  return rows;
}

std::vector<HeroRow>& nameless() {
  static std::vector<HeroRow> rows = makeNameless();
  return rows;
}

// The lines are written for a lord, who calls himself 孤; the heartland's emperor says 朕.
std::string asHeSays(const std::string& line, Hero speaker) {
  return isEmperor(speaker) && isOfHeartland(speaker.influence()) ? ReplaceAll(line, "孤", "朕") : line;
}

}  // namespace

Hero getHeroImage(Nameless speaker) {
  const auto index = static_cast<std::size_t>(speaker) - 1;
  return index < nameless().size() ? Hero(&nameless()[index]) : Hero();
}

Hero getSpeaker(const StoryInfo& story, Id id) {
  for (HeroRow& row : nameless())
    if (row.ID == id) return Hero(&row);
  return story.heroes[id];
}

SpokenLine getHeroDialog(Hero hero, Id situation, Random& random, std::string fallback) {
  const StoryInfo& story = hero.story();
  const std::string type = situation.text();
  SpeakerTraits speaker{.type = type,
                        .isLeader = hero->IdentityID == HeroIdentity::ruler,
                        .sex = hero->Sex,
                        .isWife = isCouple(story.player().Leader(), hero),
                        .personality = hero->extra.personality,
                        .ambition = hero->extra.ambition,
                        .quality = hero->extra.quality};
  for (Id culture : {hero->CultureID, cultureCode::heartland}) {
    speaker.culture = culture;
    const DialogRow* line = hero && situation ? random.pick(getHeroDialog(story, speaker)) : nullptr;
    if (!line) continue;
    return {line->Content.empty() ? fallback : asHeSays(line->Content, hero),
            getHeroAge(hero) < youngVoiceBelow ? line->ChildVoice : line->AdultVoice};
  }
  return {std::move(fallback), ""};
}
