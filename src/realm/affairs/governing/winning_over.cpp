#include "realm/affairs/governing/winning_over.hpp"

#include <fmt/format.h>

#include <cmath>

#include "base/lists.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/persuasion.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/actions.hpp"
#include "store/officers.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

namespace {

bool isWanted(Influence faction, Hero hero) {
  constexpr int prisoners = 0, freePeople = 1;
  const std::vector<int>& kinds = faction->extra.counsellor_employ;
  if (isPrisoner(hero)) return hero->InfluenceID != faction->ID && contains(kinds, prisoners);
  // Whom his lord has sent home stays there, and whom the palace has paid to raise volunteers is left to his task.
  return isSimple(hero) && contains(kinds, freePeople) && hero->extra.dismissed_by != faction->ID &&
         !findAction(hero, actionStyle::volunteers);
}

// They are looked for once a turn, and all cities draw on them.
std::vector<Id>& getStrangers(Influence faction) {
  auto& strangers = faction.story().turn.arrPrisonerByPlayer;
  if (strangers) return *strangers;
  strangers.emplace();
  for (Hero hero : getAllHero(faction.story()))
    if (isWanted(faction, hero) && hero->isShow > 0 && isAdult(hero) && !isTempHero(hero) &&
        getWhereabouts(hero)->InfluenceID == faction->ID)
      strangers->push_back(hero->ID);
  return *strangers;
}

void welcome(City city, Hero official, Hero stranger) {
  const Influence faction = city.influence();
  setInfluence(stranger, HeroIdentity::official, faction->ID, city->ID);
  addHeroExp(official, Attribute::intelligence, 100);
  setRecord(official, HeroRecord::peopleWonOver, 1, 1);
  official.edit().Credit += std::ceil(getHeroTotal(stranger) / 10);
  if (const Hero counsellor = faction.Counsellor()) counsellor.edit().Credit += std::ceil(getHeroTotal(stranger) / 30);

  const std::string text = fmt::format("{0}与{1}交谈甚欢，{1}愿加入{2}阵营。", inYellow(official.FullName()),
                                       inGreen(stranger.FullName()), inRed(faction->InfluenceName));
  addMutingInfo(faction, {text, noteTopic::happenings, city.point(), true});
}

double getPull(Hero official, Hero stranger) {
  const auto gift = [&](Id skill) { return 1 + 0.2 * isHaveSkill(official, skill); };
  const double charm =
      100 * gift(heroSkill::eloquence) + 80 * gift(heroSkill::winHearts) + 60 * gift(heroSkill::benevolence);
  return std::cbrt(getFriendlyDValue2(stranger, official) + official.Intelligence() + charm +
                   0.1 * official.influence()->Famous);
}

double getHold(Hero stranger) {
  const Hero lord = stranger.influence().Leader();
  if (!lord) return 0;
  const double character = byTrait(stranger->extra.quality, {500, -300, -100});
  return std::max(0.0, std::cbrt(getFriendlyDValue2(stranger, lord) + stranger.Intelligence() + stranger->Honor +
                                 3 * getHeroAge(stranger) + 0.2 * stranger.influence()->Famous + character));
}

}  // namespace

void swayTowardsRuler(Hero official, Hero stranger) {
  const Hero ruler = official.influence().Leader();
  if (!ruler) return;
  const double pull = getPull(official, stranger);
  setCloseFriendly2Hero(stranger, ruler, std::ceil(pull - getHold(stranger)));
  official.edit().Credit += std::ceil(pull);
}

void winOverStrangers(City city, const std::vector<Hero>& officials) {
  StoryInfo& story = city.story();
  const Influence faction = city.influence();
  if (faction->extra.counsellor_leader_employ <= 0) return;
  std::vector<Id>& strangers = getStrangers(faction);
  Hero stranger;
  for (Hero official : officials) {
    if (strangers.empty()) return;
    if (!stranger) stranger = story.heroes[story.random.pick(strangers)];
    if (getAdvisePrisonerSuccessful2City(official, stranger) >= 0) {
      swayTowardsRuler(official, stranger);
      continue;
    }
    welcome(city, official, stranger);
    removeFirst(strangers, stranger->ID);
    stranger = {};
  }
}
