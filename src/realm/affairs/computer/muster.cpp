#include "realm/affairs/computer/muster.hpp"

#include "base/extremes.hpp"
#include "base/lists.hpp"
#include "realm/affairs/computer/army_templates.hpp"
#include "realm/affairs/computer/job_holders.hpp"
#include "realm/world/army/experience.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/officer/command_size.hpp"
#include "store/history.hpp"
#include "store/story.hpp"

namespace {

struct Practice {
  Campaign campaign;
  bool oneStandingArmyWillDo, oneOfficialWillDo;
  double leastForOfficials;  // men that must be there before an official gets a command
  double leastForNewMen;     // the size to which a new commander's army is raised, if the men are there
  int newCommanders;
};

// By MusterCause.
constexpr Practice practices[] = {
    {Campaign::field, false, true, 0, 0, 1},
    {Campaign::field, true, true, 0, 5000, 3},
    {Campaign::siege, false, false, leastSiegeForce, leastSiegeForce, 3},
};

// The officials who have no post, and who of them is best for which.
class Bench {
 public:
  Bench(City city, bool byFigure)
      : idle(filtered(getCityHero2Offical(city), [](Hero official) { return !holdsPost(official); })),
        byFigure(byFigure) {}

  bool empty() const { return idle.empty(); }

  void staff(Draft& draft) {
    draft.appoint(ArmyPost::leader, take(best(idle, [](Hero h) { return Worth(h->ArmyCount, h.Control()); })));
    draft.appoint(ArmyPost::counsellor, take(best(idle, [](Hero h) { return Worth(h.Intelligence(), 0); })));
    draft.appoint(ArmyPost::lieutenant, take(bestLieutenant()));
  }

 private:
  using Worth = std::pair<double, double>;

  Hero best(const std::vector<Hero>& officers, Worth (*worth)(Hero)) const {
    return greatestOf(officers, [&](Hero officer) {
      return std::pair(byFigure ? officer->SoloID.text() : std::string(), worth(officer));
    });
  }

  // Who could lead an army of his own is not wasted on the second place.
  Hero bestLieutenant() const {
    const auto asFighter = [](Hero h) { return Worth(h.Power(), h.Control()); };
    if (!byFigure) return best(filtered(idle, [](Hero h) { return h.Control() < 80; }), asFighter);
    const Hero strongest = best(idle, asFighter);
    return strongest && strongest.Control() < 75 ? strongest : Hero();
  }

  Hero take(Hero officer) {
    removeFirst(idle, officer);
    return officer;
  }

  std::vector<Hero> idle;
  bool byFigure;  // the duel figure counts before ability
};

// They come from the garrison: who is not there does not march.
void drawFromGarrison(City city, Army army, double menBefore = 0) {
  const double joining = getArmyCount(army) - menBefore;
  army.edit().ArmyCount[armySlot::main] -= joining - takeFromGarrison(city, joining);
}

class Mustering {
 public:
  Mustering(City city, MusterOrder order)
      : city(city), random(city.story().random), order(order), practice(practices[static_cast<int>(order.cause)]) {}

  Muster run() && {
    if (!topUpStandingArmies() && !giveOfficialsCommands()) findNewCommanders();
    return std::move(muster);
  }

 private:
  bool isDone() const { return order.need <= 0 || order.available <= 0; }

  // This and the next say whether the force is complete.
  bool topUpStandingArmies() {
    for (Army army : random.randomSort(getCityArmy2Battle(city))) {
      if (!army.Leader()) continue;
      if (order.cause != MusterCause::attack) order.need += army->Experience;
      if (topUp(army) && (practice.oneStandingArmyWillDo || isDone())) return true;
    }
    return false;
  }

  bool giveOfficialsCommands() {
    if (order.available < std::max(leastCommand, practice.leastForOfficials)) return false;
    for (Bench bench(city, order.cause == MusterCause::callUp);
         !bench.empty() && order.available >= practice.leastForOfficials;) {
      Draft draft(makeArmyToFight(city));
      bench.staff(draft);
      if (order.available < getMaxArmyCount(draft.army())) return false;
      if (man(std::move(draft), 0, practice.campaign) && (practice.oneOfficialWillDo || isDone())) return true;
    }
    return false;
  }

  void findNewCommanders() {
    for (int attempt = 0; attempt < practice.newCommanders && order.available >= leastCommand; ++attempt) {
      Draft draft(makeArmyToFight(city));
      for (ArmyPost post : armyPosts)
        if (post == ArmyPost::leader || random.chance(0.5))
          draft.appointTemporary(post, makeOfficerFor(city, post, random.chance(0.5)));
      if (order.available < getMaxArmyCount(draft.army())) return;
      man(std::move(draft), practice.leastForNewMen, Campaign::field);
      if (isDone()) return;
    }
  }

  // One that is at full strength needs no men to go: a victor would else sit in the city that he has taken for good.
  bool topUp(Army army) {
    const double capacity = getMaxArmyCount(army), menBefore = getArmyCount(army);
    if (order.available >= capacity) {
      const double wanted = roundHalfUp(capacity * random.range(2, 4)) - menBefore;
      const double men = std::max(capacity, std::min(wanted, order.available));
      if (!autoSetUpArmy(city, army, men, practice.campaign)) return false;  // it keeps its formation
      drawFromGarrison(city, army, menBefore);
      order.available -= men;
    } else if (menBefore < capacity) {
      return false;
    }
    order.need -= getArmyCount(army);
    muster.standing.push_back(army);
    return true;
  }

  bool man(Draft draft, double least, Campaign campaign) {
    const Army army = draft.army();
    const double capacity = getMaxArmyCount(army);
    const double wanted = std::ceil(capacity * random.range(2, 4));
    double men = std::max(capacity, std::min({wanted, order.available, order.mostPerArmy}));
    if (order.available >= least) men = std::max(men, least);
    if (!autoSetUpArmy(city, army, men, campaign, true)) return false;
    army.edit().Morale += std::trunc(army.Leader().Control() / 10 + army.Leader().Power() / 20);
    order.available -= men;
    order.need -= men;
    muster.drafts.push_back(std::move(draft));
    return true;
  }

  City city;
  Random& random;
  MusterOrder order;
  const Practice& practice;
  Muster muster;
};

}  // namespace

double getMenForSiege(City city) {
  constexpr double homeGuard = 10000;
  return std::max(0., std::trunc(city->ArmyCount) - homeGuard);
}

Muster raiseForce(City city, MusterOrder order) { return Mustering(city, order).run(); }

Army enlistFromGarrison(City city, Draft& draft) {
  const Army army = draft.enlist();
  setNewAIArmyExperience(army);
  drawFromGarrison(city, army);
  return army;
}

std::vector<Army> enlistAll(City city, Muster muster) {
  for (Draft& draft : muster.drafts) muster.standing.push_back(enlistFromGarrison(city, draft));
  return std::move(muster.standing);
}

void setNewAIArmyExperience(Army army) {
  StoryInfo& story = army.story();
  const auto statistics = getInformationStatistic(story);
  const double roundsPlayed = statistics.empty() ? 0 : story.round() - statistics.back()->GameRounds;
  const double years = std::max(1.0, std::ceil(roundsPlayed / roundsPerYear));

  const double luck = story.random.unit();
  double experience = 100 + 100 * luck;
  if (const Hero leader = army.Leader()) experience += leader.Control();
  if (const Hero lieutenant = army.Lieutenant()) experience += lieutenant.Power();
  if (const Hero counsellor = army.Counsellor()) experience += counsellor.Intelligence();
  army.edit().Experience = experience * (1 + 0.3 * years);
}
