#include "realm/affairs/duels/series.hpp"

#include "realm/world/army/codes.hpp"
#include "realm/world/army/reach.hpp"
#include "realm/world/army/status.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/story.hpp"

namespace {

using Side = std::vector<Duellist>;

constexpr std::size_t largestSide = 6;
constexpr double moraleInCities = 100;
constexpr int sceneOfCities = 11;
constexpr std::array scenesOfTheField{3, 5, 6, 7, 3, 5, 6, 7, 3, 5};

// Each officer comes once, from the first army or city that calls him.
class Gathering {
 public:
  void call(Side& side, Combatant from) {
    for (Hero hero : from.isCity ? getCityHero2Offical(from.city) : from.army.officers()) {
      std::optional<Duellist> fighter = getProperty2Solo(hero, from.isCity ? moraleInCities : 1. * from.army->Morale);
      if (!fighter || !addOnce(called_, hero)) continue;
      fighter->army = from.army;
      side.push_back(*fighter);
    }
  }

 private:
  std::vector<Hero> called_;
};

void keepTheBest(Side& side) {
  std::ranges::stable_sort(side, std::greater(), &Duellist::order);
  side.resize(std::min(side.size(), largestSide));
}

void cheer(Army army) {
  army.edit().Morale += 10;
  if (army->Morale > 80) setArmyEncourage(army);
}

void dismay(Army army, double loss) {
  army.edit().Morale -= loss;
  if (army->Morale < 60) setArmyChaos(army);
}

void comeBack(const Duellist& fighter, bool isOurs, bool isRefused) {
  const Hero hero = fighter.hero;
  if (!hero) return;
  hero.edit().extra.solo_blood = std::max(beatenDown, std::trunc(fighter.blood));
  const Army army = isJoinArmy(hero);
  if (army && fighter.stands() && !isRefused) cheer(army);  // nobody boasts of a fight that he has shunned
  if (!fighter.hasFallen()) return;

  const bool isLight = fighter.status == DuelStatus::fallen;
  setHeroStatus(hero, isLight ? HeroStatus::hurt : HeroStatus::badlyHurt);
  if (!isOurs)
    setHistory(hero, hero.story().round(), isLight ? "参与单挑后受轻伤。" : "参与单挑后受重伤。",
               isLight ? LifeEvent::wounded : LifeEvent::badlyWounded);
  if (army) dismay(army, isOurs && isLight ? 5 : 10);
}

bool mayChallenge(Army challenger, Combatant target) {
  if (!target.isCity) return isAttackEnabled2Army(challenger, target.army);
  return target.faction() && isAttackEnabled2City(challenger, target.city);
}

bool canJoin(Army army) { return army->ArmyType == armyType::battle && army->isOut && !isChaos(army); }

// The challengers' side and the other; either may be empty.
std::pair<Side, Side> gatherSides(Army challenger, Combatant target) {
  if (!challenger || !target || (!target.isCity && isChaos(target.army))) return {};
  const StoryInfo& story = challenger.story();
  const MapPoint middle = challenger.point();
  const double reach = getArmyAttackRange2(challenger);
  const auto isNear = [&](MapPoint point) { return distance(point, middle) <= reach; };

  Gathering gathering;
  Side challengers, challenged;
  gathering.call(challengers, challenger);
  if (mayChallenge(challenger, target) && isNear(target.point())) gathering.call(challenged, target);

  const auto callNeighbour = [&](Combatant other) {
    if (!other.faction() || !isNear(other.point())) return;
    if (other.faction() == challenger.influence()) gathering.call(challengers, other);
    if (other.faction() == target.faction()) gathering.call(challenged, other);
  };
  for (City city : story.cities.all())
    if (city != target.city) callNeighbour(city);
  for (Army army : story.armies.all())
    if (army != target.army && canJoin(army)) callNeighbour(army);
  keepTheBest(challengers);
  keepTheBest(challenged);
  return {challengers, challenged};
}

}  // namespace

bool answersChallenge(Combatant target, Army challenger) {
  const auto [challengers, challenged] = gatherSides(challenger, target);
  return !challengers.empty() && !challenged.empty();
}

std::optional<DuelSeries> gatherDuellists(Army challenger, Combatant target, bool isOurChallenge) {
  auto [challengers, challenged] = gatherSides(challenger, target);
  if (challengers.empty() || challenged.empty()) return {};
  if (!isOurChallenge) std::swap(challengers, challenged);
  const int scene = target.isCity ? sceneOfCities : challenger.story().random.pick(scenesOfTheField);
  return DuelSeries{challengers, challenged, scene, isOurChallenge};
}

std::optional<DuelSeries> pairDuellists(Hero hero, Hero foe, double morale, double foesMorale, int scene) {
  const std::optional<Duellist> ours = getProperty2Solo(hero, morale), theirs = getProperty2Solo(foe, foesMorale);
  if (!ours || !theirs) return {};
  return DuelSeries{{*ours}, {*theirs}, scene};
}

int countStanding(const Side& side) { return int(std::ranges::count_if(side, &Duellist::stands)); }

bool isDecided(const DuelSeries& series) {
  return series.isRefused || countStanding(series.ours) == 0 || countStanding(series.theirs) == 0;
}

void lineUpFoes(DuelSeries& series) {
  std::ranges::stable_sort(series.theirs, std::greater(), [](const Duellist& fighter) {
    return std::array{fighter.blood, fighter.intelligence, fighter.morale};
  });
}

std::size_t firstStanding(const Side& side) {
  return std::size_t(std::ranges::find_if(side, &Duellist::stands) - side.begin());
}

void refuseDuel(DuelSeries& series) {
  for (Duellist& fighter : series.ours) fighter.morale = std::max(0., fighter.morale - 20);
  series.isRefused = true;
}

std::string shunDuel(const Side& ours) {
  const Army army = ours.empty() ? Army() : ours.front().army;
  if (!army) return "";
  const double composure = sumOf(
      army.officers(), [](Hero hero) { return hero.Intelligence() + 10 * isHaveSkill(hero, heroSkill::discipline); });
  const double loss = std::ceil(20 - getMathSQRT(composure));
  if (loss <= 0) return "还好我军军心稳定，尚未受到任何影响。";
  army.edit().Morale -= loss;
  return "我方部队士气减少" + numberText(loss);
}

std::string settleChallenge(const DuelSeries& series) {
  for (const Side* side : {&series.ours, &series.theirs}) {
    recordBouts(*side);
    for (const Duellist& fighter : *side) comeBack(fighter, side == &series.ours, series.isRefused);
  }
  if (series.isRefused) return shunDuel(series.ours);
  if (countStanding(series.ours) == 0) return "主人，我方虽败犹荣，但情况不容乐观。";
  return countStanding(series.theirs) == 0 ? "主人，我方大胜，战无不利。" : "主人，双方互有胜负，战情相当焦灼。";
}

void recordBouts(const Side& side) {
  for (const Duellist& fighter : side) {
    if (!fighter.hero) continue;
    fighter.hero.edit().extra.solo_win += fighter.win;
    fighter.hero.edit().extra.solo_lost += fighter.lose;
  }
}

DuelOutcome getDuelOutcome(const DuelSeries& series) {
  const bool isWon = !series.isRefused && countStanding(series.ours) > 0 && countStanding(series.theirs) == 0;
  return isWon ? DuelOutcome::won : DuelOutcome::lost;
}
