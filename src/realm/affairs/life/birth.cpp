#include "realm/affairs/life/birth.hpp"

#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/clan.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/new_officer.hpp"
#include "realm/world/officer/roster.hpp"
#include "store/story.hpp"

namespace {

// What each parent's attribute counts, in twelfths.
struct Heredity {
  double father, mother;
};
constexpr Heredity ofSon[] = {{2, 1}, {2, 1}, {1.8, 1.2}, {1.6, 1.4}};
constexpr Heredity ofDaughter[] = {{1, 1}, {1, 1}, {1, 2.2}, {1, 2.4}};

void inherit(Hero child, Hero father, Hero mother) {
  for (Attribute attribute : allAttributes) {
    const Heredity share = (isMale(child) ? ofSon : ofDaughter)[indexOf(attribute)];
    const double fromMother = mother ? share.mother * getAttribute(mother, attribute) : 0;
    addAttribute(child, attribute, std::ceil((share.father * getAttribute(father, attribute) + fromMother) / 12));
  }
  child.Friendly(mother ? std::ceil((father->Friendly + mother->Friendly) / 2) : 1.0 * father->Friendly);
  child.edit().extra.skill = father->extra.skill;

  const Id headed = isLeader2Family(father);
  child.family(headed ? headed : father->extra.family);
}

}  // namespace

HeroRow makeChild(Hero father, Hero mother) {
  if (!father) return {};
  StoryInfo& story = father.story();
  HeroRow row = newHeroRow(story);
  const Hero child(&row);

  row.CultureID = firstKnownCulture(story, {father->CultureID, mother->CultureID});
  row.Sex = story.random.chance(0.5) ? "男" : "女";
  row.FamilyName = father->FamilyName;
  child.father(father->ID);
  child.mother(mother->ID);
  initHeroNewNames(child);
  const int roundsAgo = story.random.whole(0, roundsPerYear - 1);
  initHeroNewLifespan(child, story.round() - roundsAgo);
  row.Place = father->Place;
  row.Introduction = father.FullName() + (isMale(child) ? "之子" : "之女");
  row.HealthyID = HeroLife::child;
  row.StatusID = HeroStatus::normal;
  row.IdentityID = HeroIdentity::commoner;
  row.isAction = 1;
  setOrigin(child, Origin::noble);

  inherit(child, father, mother);
  child.ThumbPath(getHeroNewImage(child));
  initHeroNewTraits(child);
  initHeroNewSkill(child);
  initHeroNewFormation(child);
  initHeroNewLike(child);
  return row;
}

Hero bearChild(Hero father, Hero mother) {
  const Hero child = addHero(makeChild(father, mother));
  child.edit().SoloID = getHeroNewSolo(child);
  setHistory(father, father.story().round(), "喜得麟儿【" + child.FullName() + "】。", LifeEvent::childBorn);
  return child;
}
