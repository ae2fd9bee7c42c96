#include "realm/affairs/life/sworn_brothers.hpp"

#include <span>

#include "base/calendar.hpp"
#include "base/list_text.hpp"
#include "base/lists.hpp"
#include "realm/world/common/note_topics.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/sworn_brothers.hpp"
#include "realm/world/officer/whereabouts.hpp"

namespace {

constexpr std::size_t mostBrothers = 4;
constexpr std::size_t mostAtOneOath = 2;
constexpr int greatestAgeGap = 12;
constexpr double chanceToLearn = 0.3;

std::size_t freePlaces(Hero hero) { return mostBrothers - std::min(mostBrothers, getSwornBrother(hero).size()); }

bool maySwear(Hero hero) {
  return isAdult(hero) && hero->CultureID == cultureCode::heartland && isMale(hero) && freePlaces(hero) > 0;
}

bool areKindredSpirits(Hero hero, Hero other) {
  return other->Friendly == hero->Friendly && other->FamilyName != hero->FamilyName && maySwear(other) &&
         std::abs(getHeroAge(hero) - getHeroAge(other)) <= greatestAgeGap && !isSwornBrother(hero, other->ID);
}

void swear(Hero hero, Hero brother) {
  addSwornBrother(hero, brother->ID);
  setHistory(hero, hero.story().round(), "与" + brother.FullName() + "结拜为异姓兄弟。", LifeEvent::swornBrother);
}

std::vector<Hero> together(Hero hero, std::vector<Hero> brothers) {
  brothers.insert(brothers.begin(), hero);
  return brothers;
}

std::string namesOf(const std::vector<Hero>& band) { return listText(band, &Hero::FullName); }

std::string sceneOfOath(Hero hero) {
  constexpr const char* gardens[] = {"images/event/oath-snow", "images/event/oath", "images/event/oath-summer",
                                     "images/event/oath-autumn"};
  return isJoinArmy(hero) ? "images/event/oath-camp" : gardens[hero.story().date().season() % 4];
}

void announceOath(const std::vector<Hero>& band) {
  StoryInfo& story = band.front().story();
  const std::string text = "公元" + getYearAndMonth2String(story.round()) + "，" + namesOf(band) + "结拜为异姓兄弟。";
  const News line{text, noteTopic::other, getHeroPosition(band.front())};
  const bool isPlayers = std::ranges::any_of(band, isHero2Player);
  addFactionInfo(story, isPlayers, line);
  addEvent(story, {.title = "结拜兄弟", .content = text, .image = sceneOfOath(band.front())});
}

Attribute strongestAttribute(const std::vector<Hero>& band) {
  return std::ranges::max(allAttributes, {}, [&](Attribute attribute) {
    return sumOf(band, [&](Hero brother) { return getAttribute(brother, attribute); });
  });
}

// What they do together: for each attribute, and for the families battle, management and strategy.
constexpr const char* exercises[] = {"images/event/host", "images/event/archery", "images/event/board-game",
                                     "images/event/scholars"};
constexpr const char* lessons[] = {"images/event/archery", "images/event/archives", "images/event/board-game"};

// The levels that the band has of each skill, for the same families.
std::array<Stock, 3> levelsByFamily(const std::vector<Hero>& band) {
  const std::span<const Id> families[] = {HERO_SKILL_BATTLE, HERO_SKILL_MANAGE, HERO_SKILL_INTELLIGENCE};
  std::array<Stock, 3> levels;
  for (Hero brother : band)
    for (Id skill : brother->extra.skill) {
      const auto* family = std::ranges::find_if(families, [&](auto skills) { return contains(skills, skill); });
      if (family != std::end(families)) levels[family - families].add(skill, 1);
    }
  return levels;
}

// None when two share the first place.
Id undisputedBest(const Stock& levels) {
  Id best;
  double most = 0;
  for (const auto& [skill, level] : levels) {
    if (level >= most) best = level > most ? skill : Id();
    most = std::max(most, level);
  }
  return best;
}

}  // namespace

bool refreshSetupBrother(Hero hero) {
  if (!maySwear(hero)) return false;
  std::vector<Hero> chosen = hero.story().heroes.where([&](Hero other) { return areKindredSpirits(hero, other); });
  if (chosen.empty()) return false;
  chosen = hero.story().random.randomSort(std::move(chosen));
  chosen.resize(std::min({chosen.size(), mostAtOneOath, freePlaces(hero)}));
  for (Hero brother : chosen) {
    swear(hero, brother);
    swear(brother, hero);
  }
  announceOath(together(hero, chosen));
  return true;
}

bool refreshSwornBrother2Skill(Hero hero) {
  if (!isHero2Player(hero)) return false;
  const std::vector<Hero> band = together(hero, getSwornBrother(hero));
  if (band.size() < 2) return false;

  Random& random = hero.story().random;
  const char* lesson = nullptr;
  if (random.chance(chanceToLearn)) {
    const int points = random.whole(1, 2);
    const Attribute strongest = strongestAttribute(band);
    addAttribute(hero, strongest, points);
    lesson = exercises[static_cast<int>(strongest) - 1];
  }
  const std::array families = levelsByFamily(band);
  for (std::size_t family = 0; family < families.size(); ++family) {
    const bool learns = random.chance(chanceToLearn);
    if (const Id skill = undisputedBest(families[family]); learns && skill) {
      addSkill(hero, skill);
      lesson = lessons[family];
    }
  }
  if (!lesson) return false;
  const std::string text = "义兄弟" + namesOf(band) + "互相交流学习，能力大有长进。";
  addMutingInfo(hero.story(), {text, noteTopic::experience, getHeroPosition(hero)});
  addEvent(hero.story(), {.title = "互相交流", .content = text, .image = lesson});
  return true;
}
