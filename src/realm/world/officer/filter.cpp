#include "realm/world/officer/filter.hpp"

#include "base/lists.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/offices.hpp"
#include "realm/world/officer/opinion.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/tags.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/story.hpp"

namespace {

using Filter = HeroFilter;

template <class Option, class Test> bool anyHolds(const std::vector<Option>& options, Test holds) {
  return options.empty() || std::ranges::any_of(options, holds);
}

template <class T> bool isAmong(const T& value, const std::vector<T>& wanted) {
  return wanted.empty() || contains(wanted, value);
}

bool isWanted(Id code, Id wanted) { return !wanted || code == wanted; }

bool isWithin(double value, Filter::Range range) {
  return (range.min == 0 && range.max == 0) || (range.min <= value && value <= range.max);
}

bool isOfKind(City city, Filter::Place place) {
  switch (place) {
    case Filter::Place::city: return city.isMatchCityLook(Look::classicCity);
    case Filter::Place::port: return city.isMatchCityLook(Look::port);
    case Filter::Place::town: return city.isMatchCityLook(Look::town);
    case Filter::Place::village: return city.isMatchCityLook(Look::village);
    case Filter::Place::pass: return city.isMatchCityLook(Look::pass);
    case Filter::Place::facility: return city.isMatchCityLook(Look::facility);
    case Filter::Place::academy: return city.isMatchCityLook(Look::academy);
    case Filter::Place::landmark: return city.isMatchCityLook(Look::landmark);
  }
  return false;
}

bool hasOffice(Hero hero, Filter::Office office) {
  switch (office) {
    case Filter::Office::any: return true;
    case Filter::Office::civil: return getOffical(hero, OfficeKind::civil);
    case Filter::Office::military: return getOffical(hero, OfficeKind::military);
    case Filter::Office::fief: return getOffical(hero, OfficeKind::fief);
    case Filter::Office::none: return hero->OfficalID.empty();
  }
  return false;
}

bool isWed(Hero hero, Filter::Marriage marriage) {
  const bool single = isFemale(hero) ? isMiss(hero) : getCouple(hero).empty();
  switch (marriage) {
    case Filter::Marriage::any: return true;
    case Filter::Marriage::single: return single;
    case Filter::Marriage::married: return !single;
    case Filter::Marriage::parent: return !getChildren(hero).empty();
  }
  return false;
}

// The faction of the city that holds a prisoner, or else of the army; nothing when he is none, or nobody holds him.
std::optional<Id> jailerOf(Hero hero) {
  if (!isPrisoner(hero)) return {};
  if (const City jail = hero.story().cities[hero->Position]) return jail->InfluenceID;
  if (const Army escort = isPrisoner2Army(hero)) return escort->InfluenceID;
  return {};
}

bool hasStanding(Hero hero, Filter::Standing standing) {
  const StoryInfo& story = hero.story();
  const Influence player = story.player();
  const std::optional<Id> jailer = player ? jailerOf(hero) : std::nullopt;
  const bool heldByPlayer = jailer == player->ID;
  switch (standing) {
    case Filter::Standing::consort: return isFemale(hero) && isCouple(player.Leader(), hero);
    case Filter::Standing::inOffice: return !hero->OfficalID.empty();
    case Filter::Standing::commoner: return hero->IdentityID == HeroIdentity::commoner;
    case Filter::Standing::heldByOthers: return isHero2Player(hero) && jailer && !heldByPlayer;
    case Filter::Standing::jailedAtHome: return isHero2Player(hero) && heldByPlayer && story.cities[hero->Position];
    case Filter::Standing::heldByPlayer: return !isHero2Player(hero) && heldByPlayer;
    case Filter::Standing::pastKing: return isPastKing(hero);
  }
  return false;
}

bool passesWhereabouts(Hero hero, const Filter& filter) {
  const City place = hero.story().cities[hero->Position];
  return anyHolds(filter.position, [&](Filter::Place kind) { return isOfKind(place, kind); }) &&
         isAmong(place ? Filter::Stay::inCity : Filter::Stay::away, filter.out) &&
         isAmong(hero->isAction > 0 ? Filter::Task::used : Filter::Task::free, filter.action);
}

bool passesCareer(Hero hero, const Filter& filter) {
  const Origin origin = originOf(hero);
  const bool hasDegree = origin >= Origin::firstDegree && origin <= Origin::martial;
  return hasOffice(hero, filter.offical) && isAmong(hasDegree ? Origin::examination : origin, filter.origin) &&
         anyHolds(filter.identity, [&](Filter::Standing standing) { return hasStanding(hero, standing); }) &&
         anyHolds(filter.tag, [&](const std::string& tag) { return isHaveHeroTag(hero, tag); });
}

bool passesTraining(Hero hero, const Filter& filter) {
  const auto knows = [&](Id skill) { return isHaveSkill(hero, skill) > 0; };
  return (filter.match_skill ? std::ranges::all_of(filter.skill, knows) : anyHolds(filter.skill, knows)) &&
         isWanted(hero->SoloID, filter.solo) &&
         (!filter.armystyle || contains(hero->extra.army_style_building, filter.armystyle));
}

bool passesNature(Hero hero, const Filter& filter) {
  const HeroExtra& extra = hero->extra;
  return isAmong(extra.personality, filter.personality) && isAmong(extra.ambition, filter.ambition) &&
         isAmong(extra.gift, filter.gift) && isAmong(extra.quality, filter.quality) &&
         isWanted(extra.like, filter.like) && isWanted(hero->CultureID, filter.culture) &&
         isWanted(hero->StatusID, filter.status) && isAmong(hero->Sex, filter.sex);
}

bool passesKin(Hero hero, const Filter& filter) {
  const bool hasFamily = static_cast<bool>(hero->extra.family);
  const bool wantsFamily = !contains(filter.family, Filter::Family::without);
  return (filter.family.empty() || hasFamily == wantsFamily) && isWed(hero, filter.marriage);
}

bool passesRanges(Hero hero, const Filter& filter) {
  return isWithin(hero->ArmyCount, filter.armycount) && isWithin(hero->Honor, filter.honor) &&
         isWithin(getFriendlyDValue(hero, hero.influence().Leader()), filter.friendly) &&
         isWithin(getHeroAge(hero), filter.age) && isWithin(hero->Credit, filter.credit) &&
         isWithin(hero.Control(), filter.control) && isWithin(hero.Power(), filter.power) &&
         isWithin(hero.Intelligence(), filter.intelligence) && isWithin(hero.Knowledge(), filter.knowledge) &&
         isWithin(getHeroGoodOpinion(hero), filter.opinion);
}

}  // namespace

std::vector<Hero> getHeroFilter(const std::vector<Hero>& heroes, const HeroFilter& filter) {
  return filtered(heroes, [&](Hero hero) {
    return hero && passesWhereabouts(hero, filter) && passesCareer(hero, filter) && passesTraining(hero, filter) &&
           passesNature(hero, filter) && passesKin(hero, filter) && passesRanges(hero, filter);
  });
}
