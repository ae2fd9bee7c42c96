#include "realm/affairs/governing/graduation.hpp"

#include <cmath>

#include "base/lists.hpp"
#include "realm/affairs/computer/generated_officers.hpp"
#include "realm/affairs/governing/ancestral_halls.hpp"
#include "realm/affairs/governing/courses.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/new_officer.hpp"
#include "realm/world/officer/roster.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

constexpr std::pair<Id CityExtra::*, Attribute> teachingPosts[] = {
    {&CityExtra::learning_doctor, Attribute::knowledge},
    {&CityExtra::learning_master, Attribute::intelligence},
    {&CityExtra::learning_supervise, Attribute::power},
    {&CityExtra::learning_officer, Attribute::control}};

std::vector<City> getBirthplaces(City academy) {
  std::vector<City> places = getOwnMainCity2Area(academy);
  if (places.empty()) places = getInfluenceCity(academy.influence());
  if (places.size() > 1) std::erase(places, academy);
  return places;
}

template <class Family> void study(Hero pupil, const Family& family, double levels) {
  for (int level = 0; level < levels; ++level) {
    const auto open = filtered(family, [&](Id skill) { return isHaveSkill(pupil, skill) < highestLevel; });
    if (!open.empty()) addSkill(pupil, pupil.story().random.pick(open));
  }
}

void educate(Hero pupil, const GraduateProspect& prospect, const LookEffect& hall) {
  Random& random = pupil.story().random;
  HeroRow& row = pupil.edit();
  const std::array bases{&row.baseControl, &row.basePower, &row.baseIntelligence, &row.baseKnowledge};
  for (std::size_t i = 0; i < bases.size(); ++i)
    *bases[i] = std::ceil(prospect.attributes[i] * random.range(0.75, 0.89));
  addAttributes(pupil, hall.control, hall.power, hall.intelligence, hall.knowledge);

  row.extra.skill.clear();
  study(pupil, HERO_SKILL_BATTLE, prospect.battleSkills);
  study(pupil, HERO_SKILL_INTELLIGENCE, prospect.intelligenceSkills);
  if (hall.skill) addSkill(pupil, hall.skill);
  study(pupil, HERO_SKILL_MANAGE, prospect.manageSkills);

  if (const Hero ruler = pupil.influence().Leader()) pupil.Friendly(ruler->Friendly - prospect.friendly);
  row.extra.ambition = random.pick(prospect.ambitions);
  row.extra.quality = random.pick(prospect.qualities);
}

Hero graduate(City academy, const GraduateProspect& prospect, City hall, City birthplace) {
  const LookContent& house = lookOf(hall).Content;
  HeroRow row = makeHero2GiveFriendly(academy, Calling::commander, false);
  if (!house.condition.familyname.empty()) {
    row.FamilyName = house.condition.familyname;
    row.CultureID = cultureCode::heartland;
  }
  row.Place = birthplace->ID;
  const Hero pupil(&row);
  educate(pupil, prospect, house.effect);
  pupil.ThumbPath(getHeroNewImage(pupil));
  setOrigin(pupil, Origin::academy);
  writeBiography(pupil);
  return addHero(std::move(row));
}

}  // namespace

void fillLearningPosts(City academy) {
  std::vector<Hero> free = getCityHero2Offical(academy);
  std::erase(free, academy.Leader());
  for (const auto& post : teachingPosts) std::erase(free, academy.holderOfPost(academy->extra.*post.first));
  for (const auto& post : teachingPosts) {
    if (free.empty() || academy.holderOfPost(academy->extra.*post.first)) continue;
    const Hero best = std::ranges::max(free, {}, [&](Hero hero) { return getAttribute(hero, post.second); });
    academy.edit().extra.*post.first = best->ID;
    std::erase(free, best);
  }
}

void updateLearningHero(City academy) {
  if (!isDone2Learning(academy) || !academy.Leader()) return;
  fillLearningPosts(academy);
  Random& random = academy.story().random;
  const GraduateProspect prospect = getProspect2Learning(academy);
  const std::vector<City> birthplaces = getBirthplaces(academy);
  std::vector<City> halls = random.randomSort(getAncestralHalls(academy));
  halls.resize(static_cast<std::size_t>(getHeroCount2Learning(academy)));  // each hall sends one son at most
  for (City hall : halls) {
    const Hero hero = graduate(academy, prospect, hall, random.pickCentred(birthplaces));
    addMutingInfo(academy.influence(),
                  {"在【" + academy.Name() + "】的培育下，" + hero.FullName() + "已出仕并加入我方。",
                   noteTopic::academies, academy.point()});
  }
}
