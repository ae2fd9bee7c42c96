#include "realm/world/officer/new_officer.hpp"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <limits>

#include "base/lists.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/names.hpp"

namespace {

constexpr int hardlySeen = 6;  // years

// The kinds of faces for him: the one for his rank, then the other one of his bent.
std::array<Id, 2> portraitTypes(Hero hero) {
  constexpr double eminent = 150;
  const double worth = isMartial(hero) ? hero.Control() + hero.Power() : hero.Intelligence() + hero.Knowledge();
  std::array<Id, 2> types = isMartial(hero) ? std::array{"T1"_id, "T2"_id} : std::array{"T3"_id, "T4"_id};
  if (worth <= eminent) std::swap(types[0], types[1]);
  return types;
}

using Faces = std::vector<const HeroIconRow*>;

// A child gets the face that he will grow into.
int yearsOff(const HeroIconRow* face, Hero hero) {
  return std::abs(face->Count - std::max(marriageAge, getHeroAge(hero)));
}

// Those that fewest officers wear, or recruits would be twins.
Faces rarest(const StoryInfo& story, const Faces& faces) {
  std::size_t fewest = std::numeric_limits<std::size_t>::max();
  Faces chosen;
  for (const HeroIconRow* face : faces) {
    const std::size_t wearers = story.faceHeroes.count(face->ThumbPath);
    if (wearers > fewest) continue;
    if (wearers < fewest) chosen.clear();
    fewest = wearers;
    chosen.push_back(face);
  }
  return chosen;
}

// Youth tells more than dress: a young scholar rather looks like a soldier than like a greybeard. "" when none is left.
Id findFreeFace(Hero hero, const std::vector<Id>& taken) {
  const Id sex(hero->Sex);
  Faces free;
  for (const HeroIconRow& icon : hero.story().heroIcons)
    if (icon.CultureID == hero->CultureID && icon.Sex == sex && icon.ThumbPath && !contains(taken, icon.ThumbPath))
      free.push_back(&icon);
  if (free.empty()) return {};
  const auto strangeness = [hero, types = portraitTypes(hero)](const HeroIconRow* face) {
    return std::pair(yearsOff(face, hero) / (hardlySeen + 1), !contains(types, face->Type));
  };
  const auto least = strangeness(*std::ranges::min_element(free, {}, strangeness));
  free = filtered(free, [&](const HeroIconRow* face) { return strangeness(face) == least; });
  return hero.story().random.pick(rarest(hero.story(), free))->ThumbPath;
}

bool fits(const SoloRow& figure, Hero hero) {
  const bool sameSex = figure.Sex == 0 ? isMale(hero) : figure.Sex == 1 && isFemale(hero);
  return sameSex && contains(figure.CultureID, hero->CultureID) && figure.Type == (isMartial(hero) ? 1 : 2);
}

// The figures of a people, for those whom the table of figures has nothing for.
std::vector<Id> plainFigures(Id culture, bool woman) {
  const std::vector foreignWomen{"S22"_id, "S80"_id, "S139"_id, "S132"_id};
  switch (culture) {
    case cultureCode::nomad: return woman ? foreignWomen : std::vector{"S145"_id};
    case cultureCode::wa:
      return woman ? foreignWomen
                   : std::vector{"S56"_id, "S36"_id, "S77"_id, "S135"_id, "S151"_id, "S161"_id, "S170"_id};
    case cultureCode::sogdian:
    case cultureCode::westernRegions:
      return woman ? foreignWomen : std::vector{"S24"_id, "S26"_id, "S59"_id, "S57"_id, "S168"_id};
    case cultureCode::indian:
    case cultureCode::southSeas:
      return woman ? foreignWomen
                   : std::vector{"S136"_id, "S138"_id, "S163"_id, "S161"_id, "S79"_id, "S77"_id, "S23"_id, "S33"_id};
    case cultureCode::greek: return {woman ? "S120"_id : "S220"_id};
    case cultureCode::roman: return {woman ? "S120"_id : "S221"_id};
    default: return {woman ? "S130"_id : "S26"_id};
  }
}

// Numbers from 1 to `kinds`. A draw may be a blank, as rarely as it is the 1: half as often as any other.
std::vector<int> drawLots(Random& random, int kinds, int extra) {
  const int draws = random.chance(0.5) ? 2 : 2 + extra;
  std::vector<int> lots;
  for (int draw = 0; draw < draws; ++draw)
    if (const int lot = toInt(random.randomNumber(1, kinds + 1)); lot <= kinds) lots.push_back(lot);
  return lots;
}

}  // namespace

Id getHeroNewImage(Hero hero) {
  const std::array types = portraitTypes(hero);
  const Id sex(hero->Sex);
  std::array<Faces, types.size()> faces;
  for (const HeroIconRow& icon : hero.story().heroIcons)
    for (std::size_t i = 0; i < types.size(); ++i)
      if (icon.Type == types[i] && icon.CultureID == hero->CultureID && icon.Sex == sex && icon.ThumbPath)
        faces[i].push_back(&icon);

  const auto yearsOffHim = [hero](const HeroIconRow* icon) { return yearsOff(icon, hero); };
  for (const auto& ofOneType : faces) {
    const auto ofHisAge = filtered(ofOneType, [&](auto* icon) { return yearsOffHim(icon) <= hardlySeen; });
    if (!ofHisAge.empty()) return hero.story().random.pick(rarest(hero.story(), ofHisAge))->ThumbPath;
  }
  return faces[0].empty() ? Id() : (*std::ranges::min_element(faces[0], {}, yearsOffHim))->ThumbPath;
}

void tellApart(Hero recruit, std::vector<Id>& faces) {
  if (contains(faces, recruit->ThumbPath))
    if (const Id another = findFreeFace(recruit, faces)) recruit.ThumbPath(another);
  faces.push_back(recruit->ThumbPath);
}

Id getHeroNewSolo(Hero hero) {
  std::vector<Id> figures;
  for (const SoloRow& figure : hero.story().reference.hero_solo)
    if (fits(figure, hero)) figures.push_back(figure.SoloID);
  if (figures.empty()) figures = plainFigures(hero->CultureID, isFemale(hero));
  return hero.story().random.pick(figures);
}

void initHeroNewSkill(Hero hero, int extra) {
  constexpr int lowCodes = 22, highCodes = 10, firstHighCode = 93;  // S1 to S22, S93 to S102
  for (int lot : drawLots(hero.story().random, lowCodes + highCodes, extra))
    addSkill(hero, Id("S" + std::to_string(lot <= lowCodes ? lot : firstHighCode + lot - lowCodes - 1)));
}

void initHeroNewFormation(Hero hero) {
  constexpr int formations = 16, extra = 3;
  for (int lot : drawLots(hero.story().random, formations, extra)) addFormation(hero, Id("F" + std::to_string(lot)));
}

void initHeroNewLike(Hero hero) {
  StoryInfo& story = hero.story();
  if (const Id liking = story.random.pick(story.reference.hero_like).ID) hero.edit().extra.like = liking;
}

Id firstKnownCulture(const StoryInfo& story, std::initializer_list<Id> cultures) {
  for (Id culture : cultures)
    if (story.reference.culture.has(culture)) return culture;
  return cultureCode::heartland;
}

void initHeroNewNames(Hero hero) {
  std::vector<Hero> kin = getChildren(hero.Father());
  kin.push_back(hero.Father());
  const auto suits = [&](const std::string& name) {
    const bool repeatsFamily = !hero->FamilyName.empty() && name.starts_with(hero->FamilyName);
    return !repeatsFamily && std::ranges::none_of(kin, [&](Hero one) { return one->Name == name; });
  };
  hero.edit().Name = getHeroLastName_Random(hero.story(), hero->Sex, hero->CultureID, suits);
  hero.edit().Name2 = getHeroName2_Random(hero.story(), hero->Sex, hero->CultureID);
}

void initHeroNewTraits(Hero hero) {
  HeroExtra& extra = hero.edit().extra;
  extra.personality = getHeroPersonality_Random(hero.story());
  extra.ambition = getHeroAmbition_Random(hero.story());
  extra.gift = getHeroGift_Random(hero.story());
  extra.quality = getHeroQuality_Random(hero.story());
}

void initHeroNewLifespan(Hero hero, int birthRound) {
  const int years = hero.story().random.whole(61, 80);
  hero.edit().BirthRound = birthRound;
  hero.edit().DeathRound = birthRound + years * roundsPerYear;
}
