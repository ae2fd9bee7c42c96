#include "realm/affairs/battle/sniping.hpp"

#include "base/numbers.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/inner_circle.hpp"
#include "realm/world/item/codes.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "store/story.hpp"

namespace {

struct Wound {
  double from;  // the shooter's value over the target's
  Id status;
  const char *title, *ending;
  int picture;
};
constexpr Wound wounds[] = {
    {4, HeroStatus::dying, "狙击弥留", "的射击，已经不省人事，伤重弥留。", 137},
    {2, HeroStatus::badlyHurt, "狙击重伤", "的射击，身受重伤。", 136},
    {1, HeroStatus::hurt, "狙击轻伤", "的射击，受了伤。", 135},
};

struct Exposed {
  Hero officer;
  Combatant among;
};

std::vector<Exposed> exposedOfficers(const Blow& blow) {
  std::vector<Exposed> exposed;
  for (const Blow::Hit& hit : blow.hits) {
    if (hit.outcome != Impact::hit) continue;
    for (Hero officer : hit.target.isCity ? getCityHero2Offical(hit.target.city) : hit.target.army.officers())
      if (isHealthy(officer)) exposed.push_back({officer, hit.target});
  }
  return exposed;
}

double worksOf(City city) { return (city->ChengFang + city->JunShi + city->WuQi) * 0.1; }

double aimOf(const Combatant& side) {
  const Hero shooter = side.isCity ? getCommander(side.city) : side.leader();
  return std::pow(shooter.Power() * 0.1, 2) + getMathSQRT(shooter->GongNu) +
         (isHaveItem2Style(shooter, itemStyle::weapon) ? 30 : 0) +
         (side.isCity ? worksOf(side.city) : double(side.army->Morale));
}

// The loyal stand in the front rank.
double coverOf(const Exposed& target) {
  const Hero hero = target.officer;
  return hero.Power() + getMathSQRT(hero->GongNu) + (isHaveItem2Style(hero, itemStyle::armour) ? 30 : 0) -
         (hero->extra.quality == heroQuality::loyal ? 50 : 0) +
         (target.among.isCity ? worksOf(target.among.city) : getMathSQRT(target.among.men()));
}

void embitterKin(Hero hero, Id faction) {
  const std::vector<Hero> parentsAndHusband{hero.Father(), hero.Mother(), getHusband(hero)};
  for (const std::vector<Hero>& kin : {getChildren(hero), getCouple(hero), getBrother(hero), parentsAndHusband})
    for (Hero relative : kin)
      if (relative && faction) addEnermyInfluence(relative, faction);
}

std::string bracketed(Influence faction) { return faction ? "【" + faction->InfluenceName + "】" : ""; }

}  // namespace

void snipeAtOfficer(const Blow& blow) {
  StoryInfo& story = blow.by.story();
  const std::vector<Exposed> exposed = exposedOfficers(blow);
  if (exposed.empty()) return;
  const Exposed& target = exposed[story.random.index(exposed.size())];
  const Hero officer = target.officer;
  const double result = aimOf(blow.by) / std::max(1.0, coverOf(target) + 1);
  const auto wound = std::ranges::find_if(wounds, [&](const Wound& one) { return result >= one.from; });
  if (wound == std::end(wounds)) return;

  if (wound->status == HeroStatus::dying) embitterKin(officer, blow.by.factionID());
  setHeroStatus(officer, wound->status);
  if (!blow.by.isPlayers() && !isHero2Player(officer)) return;
  const std::string words = bracketed(officer.influence()) + officer.FullName() + "受到" +
                            bracketed(blow.by.faction()) + blow.by.name() + wound->ending;
  addPlayerInfo(story, {.content = words, .point = target.among.point()});
  const bool isHeavyLoss = isHero2Player(officer) && wound->status == HeroStatus::dying;
  if (isProminent(officer) || isHeavyLoss) addEvent(story, wound->title, words, wound->picture);
}
