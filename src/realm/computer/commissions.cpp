#include "realm/computer/commissions.hpp"

#include "base/extremes.hpp"
#include "base/lists.hpp"
#include "realm/diplomacy/conferment.hpp"
#include "realm/faction/faction.hpp"
#include "realm/officer/history.hpp"
#include "realm/officer/identity.hpp"
#include "realm/officer/offices.hpp"
#include "realm/officer/salary.hpp"
#include "store/story.hpp"

namespace {

using Eligibility = bool (*)(Hero, const OfficeRow&);

// Not the commanders of one campaign: each would move all lesser men down an office, and up again when he has gone.
std::vector<Hero> getSubjects(Influence faction) {
  return filtered(getFreeOfficers(faction), [&](Hero hero) {
    return hero->ID != faction->LeaderID && (!isTempHero(hero) || isInfluence2Player(faction));
  });
}

// Those who wait for an office, the ablest first. Only as many are put in order as are asked: a lord of thousands of
// men has some hundred offices.
class Waiting {
 public:
  Waiting(const std::vector<Hero>& officers, OfficeKind kind) {
    for (Hero hero : officers)
      unasked.push_back({kind == OfficeKind::civil ? Merit{hero.Intelligence(), hero.Knowledge(), hero->Credit}
                                                   : Merit{hero.Control(), hero.Power(), hero->Credit},
                         -static_cast<int>(unasked.size()), hero});
    std::ranges::make_heap(unasked, isLess);
  }

  // The first who passes waits no longer.
  template <class Test> Hero take(Test passes) {
    if (const auto found = std::ranges::find_if(passedOver, passes); found != passedOver.end()) {
      const Hero hero = *found;
      passedOver.erase(found);
      return hero;
    }
    while (!unasked.empty()) {
      std::ranges::pop_heap(unasked, isLess);
      const Hero hero = unasked.back().hero;
      unasked.pop_back();
      if (passes(hero)) return hero;
      passedOver.push_back(hero);
    }
    return {};
  }

 private:
  using Merit = std::array<double, 3>;
  struct Man {
    Merit merit;
    int seniority;  // among equals
    Hero hero;
  };
  static bool isLess(const Man& one, const Man& other) {
    return one.merit != other.merit ? one.merit < other.merit : one.seniority < other.seniority;
  }

  std::vector<Man> unasked;  // a heap
  std::vector<Hero> passedOver;
};

// The greatest command first, one office to a man. He who holds one keeps it unless a better man wants it, and nobody
// wants one that pays less than his own.
void dealOffices(Influence faction, OfficeKind kind, const std::vector<Hero>& officers, Eligibility isEligible) {
  std::vector<const OfficeRow*> offices = getInfluenceConferment(faction, {kind});
  std::ranges::stable_sort(offices, std::greater(), &OfficeRow::ArmyCount);
  Waiting waiting(officers, kind);
  // One newcomer moves every lesser man down a step: the ousted give up their offices only as they take the next.
  Map<Id> ousted;
  const auto wants = [&](Hero hero, const OfficeRow& office) {
    return office.Income <= 0 || getOfficalIncome2Type(hero, kind) <= office.Income || ousted.find(hero->ID);
  };
  for (const OfficeRow* office : offices) {
    const Hero chosen = waiting.take([&](Hero hero) {
      return isHaveOffical(hero, office->ID) || (isEligible(hero, *office) && wants(hero, *office));
    });
    if (!chosen || isHaveOffical(chosen, office->ID)) continue;
    for (Hero holder : faction.story().officeHeroes.view(office->ID))
      if (holder->InfluenceID == faction->ID) ousted[holder->ID] = office->ID;
    addOffical(chosen, office->ID);
  }
  for (const auto& [holder, office] : ousted) clearOffical(faction.story().heroes[holder], office);
}

void dealOffices(Influence faction, const std::vector<Hero>& officers, Eligibility isEligible) {
  for (OfficeKind kind : {OfficeKind::military, OfficeKind::civil}) dealOffices(faction, kind, officers, isEligible);
}

}  // namespace

void appointCounsellor(Influence faction, Hero hero) {
  faction.edit().CounsellorID = hero->ID;
  setHistory(hero, faction.story().round(), "被" + faction->InfluenceName + "任命为军师。", LifeEvent::career);
}

void refreshInfluenceCounsellor(Influence faction) {
  if (isInfluence2Player(faction)) return;
  const Hero cleverest = greatestOf(getSubjects(faction), &Hero::Intelligence);
  if (cleverest && cleverest->ID != faction->CounsellorID) appointCounsellor(faction, cleverest);
}

void refreshInfluenceOfficalCommission(Influence faction) {
  if (!isInfluence2Player(faction)) dealOffices(faction, getSubjects(faction), checkConfermentForAI);
}

void refreshInfluenceOfficalCommission2Player(Influence faction) {
  if (!isInfluence2Player(faction)) return;
  const auto holders = filtered(getSubjects(faction), [](Hero hero) { return !hero->OfficalID.all().empty(); });
  dealOffices(faction, holders, checkConferment);
}
