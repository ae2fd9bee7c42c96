#include "realm/affairs/court/standing.hpp"

#include "realm/world/faction/scores.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "store/story.hpp"

namespace {

constexpr std::array<double, 12> ofOfficials{120, 80, 60, 40, 75, 100, 80, 20, 10, 5, 5, 30};
constexpr std::array<double, 7> ofConsorts{240, 120, 100, 80, 60, 50, 40};
constexpr double ofMother = 360, ofMotherForKin = 320;

template <std::size_t n>
double seatWeight(Hero hero, const std::array<Id, n>& seats, const std::array<double, n>& weights) {
  for (std::size_t seat = 0; seat < n; ++seat)
    if (seats[seat] && seats[seat] == hero->ID) return weights[seat];
  return 0;
}

bool isFatherOf(Hero father, Hero child) { return father && child.Father() == father; }
bool isMotherOf(Hero mother, Hero child) { return mother && child.Mother() == mother; }
bool shareFather(Hero one, Hero other) { return one->extra.father && one->extra.father == other->extra.father; }

// What anybody at court makes of himself.
double personalWeight(Hero hero, Hero king) {
  return getMathSQRT(getFriendlyDValue2(hero, king)) + getMathSQRT(getHeroTotal(hero));
}

// What the lords among a woman's kin lend her.
double backingOf(Hero woman) {
  if (!woman->extra.father) return 0;
  double backing = 0;
  for (Influence faction : woman.story().influences.all()) {
    const Hero lord = faction.Leader();
    if (!lord || faction->isShow == 0) continue;
    const int ties = shareFather(lord, woman) + 2 * isFatherOf(lord, woman) + 3 * isMotherOf(woman, lord);
    if (ties > 0) backing += ties * getMathSQRT(getInfluencePower2(faction));
  }
  return backing;
}

double getWifeRelationValue2King(Hero hero, Hero king) {
  const PastKing& court = king->extra.past_king;
  Map<double> weights;  // who has two seats counts once, by the later
  weights[court.king_mother] = ofMotherForKin;
  for (std::size_t rank = 0; rank < ofConsorts.size(); ++rank) weights[court.king_queen[rank]] = ofConsorts[rank];

  double kinship = 0;
  for (const auto& [id, weight] : weights)
    if (const Hero woman = king.story().heroes[id]; isLive(woman)) {
      const int ties = shareFather(hero, woman) + 2 * isMotherOf(woman, hero) + 3 * isFatherOf(hero, woman);
      kinship += ties * getMathSQRT(weight);
    }
  return kinship;
}

}  // namespace

double getOfficalPowerValue2King(Hero hero, Hero king) {
  return seatWeight(hero, king->extra.past_king->king_offical, ofOfficials) +
         std::ceil(personalWeight(hero, king) + getWifeRelationValue2King(hero, king) +
                   getRoyalRelation2King(hero, king));
}

double getRoyalRelation2King(Hero hero, Hero king) {
  if (isFatherOf(king, hero)) return 360;
  if (isFatherOf(hero, king)) return 560;
  if (shareFather(hero, king)) return getHeroAge(hero) > getHeroAge(king) ? 240 : 320;
  return 0;
}

double getWifePowerValue2King(Hero woman, Hero king) {
  const PastKing& court = king->extra.past_king;
  const bool isMother = court.king_mother && court.king_mother == woman->ID;
  const double rank = isMother ? ofMother : seatWeight(woman, court.king_queen, ofConsorts);
  return rank + std::ceil(personalWeight(woman, king)) + 50.0 * getChildren(woman).size() + std::ceil(backingOf(woman));
}
