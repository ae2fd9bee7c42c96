#include "realm/computer/commissions.hpp"

#include <queue>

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

struct Man {
  double ability;  // the second one tells among those whose first is equal
  double merit;
  int seniority;
  Hero hero;
  bool operator<(const Man& other) const {
    if (ability != other.ability) return ability < other.ability;
    if (merit != other.merit) return merit < other.merit;
    return seniority < other.seniority;
  }
};

// The ablest comes first. Only as many are put in order as are asked: a lord of thousands has some hundred offices.
std::priority_queue<Man> byAbility(const std::vector<Hero>& officers, OfficeKind kind) {
  std::vector<Man> men;
  men.reserve(officers.size());
  for (Hero hero : officers) {
    const auto [first, second] = kind == OfficeKind::civil ? std::pair(hero.Intelligence(), hero.Knowledge())
                                                           : std::pair(hero.Control(), hero.Power());
    men.push_back({1000 * first + second, hero->Credit, -static_cast<int>(men.size()), hero});
  }
  return std::priority_queue<Man>(std::less<Man>(), std::move(men));
}

using Offices = std::vector<const OfficeRow*>;

// One man after the other takes the greatest command for which he is fit. So who holds an office keeps it unless a
// better man wants it; and nobody leaves his own for one that pays less.
void dealOffices(Influence faction, OfficeKind kind, const Offices& offices, const std::vector<Hero>& officers,
                 Eligibility isEligible) {
  Offices vacant = offices;
  // One newcomer moves every lesser man down a step: the ousted give up their offices only when all have chosen.
  std::vector<std::pair<Hero, Id>> ousted;
  for (auto waiting = byAbility(officers, kind); !vacant.empty() && !waiting.empty(); waiting.pop()) {
    const Hero hero = waiting.top().hero;
    const auto isHis = [&](const OfficeRow* office) { return isHaveOffical(hero, office->ID); };
    const auto wants = [&](const OfficeRow* office) {
      return office->Income <= 0 || getOfficalIncome2Type(hero, kind) <= office->Income ||
             std::ranges::find_if(offices, isHis) < std::ranges::find(offices, office);  // a better man has his own
    };
    const auto choice = std::ranges::find_if(
        vacant, [&](const OfficeRow* office) { return isHis(office) || (isEligible(hero, *office) && wants(office)); });
    if (choice == vacant.end()) continue;
    const OfficeRow* const office = *choice;
    vacant.erase(choice);
    if (isHis(office)) continue;
    for (Hero holder : faction.story().officeHeroes.view(pairOf(faction->ID, office->ID)))
      ousted.push_back({holder, office->ID});
    addOffical(hero, office->ID);
  }
  for (const auto& [holder, office] : ousted) clearOffical(holder, office);
}

void dealOffices(Influence faction, const std::vector<Hero>& officers, Eligibility isEligible) {
  Offices offices = getInfluenceConferment(faction, {OfficeKind::military, OfficeKind::civil});
  std::ranges::stable_sort(offices, std::greater(), &OfficeRow::ArmyCount);
  for (OfficeKind kind : {OfficeKind::military, OfficeKind::civil}) {
    const auto isOfKind = [&](const OfficeRow* office) { return office->Type == static_cast<int>(kind); };
    dealOffices(faction, kind, filtered(offices, isOfKind), officers, isEligible);
  }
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
