#include "realm/world/army/experience.hpp"

#include "realm/world/army/army.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/troops.hpp"
#include "store/history.hpp"

namespace {

using Practice = Count HeroRow::*;

// An officer's practice with each kind of troops, by the Type of their style.
constexpr std::array<std::pair<Id, Practice>, 6> practiceByKind{{{troopKind::foot, &HeroRow::BuBing},
                                                                 {troopKind::horse, &HeroRow::QiBing},
                                                                 {troopKind::archers, &HeroRow::GongNu},
                                                                 {troopKind::horseArchers, &HeroRow::QiShe},
                                                                 {troopKind::marines, &HeroRow::ShuiBing},
                                                                 {troopKind::engines, &HeroRow::GongCheng}}};
constexpr double leaderWeight = 0.00001, helperWeight = 0.000005;
constexpr double meritOfAnnihilation = 20;

Practice practiceFor(const StoryInfo& story, Exertion exertion, Id style) {
  if (exertion == Exertion::siege) return &HeroRow::GongCheng;
  if (exertion == Exertion::navyAttack || exertion == Exertion::siegeFromWater) return &HeroRow::ShuiBing;
  const Id kindOfStyle = story.reference.army_style[style].Type;
  for (const auto& [kind, practice] : practiceByKind)
    if (kind == kindOfStyle) return practice;
  return nullptr;
}

void practise(Army army, Practice practice, double men) {
  if (const Hero leader = army.Leader()) leader.edit().*practice += std::floor(men / 1000);
  if (const Hero lieutenant = army.Lieutenant()) lieutenant.edit().*practice += std::floor(men / 2000);
}

void addMerit(Army army, double forLeader, double forHelpers) {
  for (Hero officer : army.officers()) officer.edit().Credit += officer->ID == army->LeaderID ? forLeader : forHelpers;
}

}  // namespace

double getExp2ArmyStyle(Army army, Exertion exertion, Id style) {
  const Practice practice = practiceFor(army.story(), exertion, style);
  if (!practice) return 0;
  const auto share = [&](Hero officer, double weight) { return officer ? (*officer).*practice * weight : 0; };
  const double ofLeader = share(army.Leader(), leaderWeight);
  if (exertion == Exertion::landDefense) return ofLeader;
  return ofLeader + share(army.Lieutenant(), helperWeight) + share(army.Counsellor(), helperWeight);
}

double addArmyExp(Army army) {
  const double gain = army->isOut ? std::trunc(getArmyCount(army) / 3000) : 0;
  army.edit().Experience += gain;
  return gain;
}

void addArmyAttackExp(Army army) {
  if (isOnWater(army)) return practise(army, &HeroRow::ShuiBing, getArmyCount(army));
  for (const auto& [kind, practice] : practiceByKind) {
    double men = 0;
    eachUnit(army,
             [&, kind = kind](const ArmyStyleRow& style, double count) { men += style.Type == kind ? count : 0; });
    if (men > 0) practise(army, practice, men);
  }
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

void setArmyKillToCredit(Army army, double men) { addMerit(army, std::ceil(men * 0.01), std::ceil(men / 300)); }
void setArmyDeathToCredit(Army army, double men) { addMerit(army, -std::ceil(men * 0.01), -std::ceil(men / 300)); }
void setArmyAnnihiationToCredit(Army army) { addMerit(army, meritOfAnnihilation, meritOfAnnihilation); }
void setArmyBeAnnihiationToCredit(Army army) { addMerit(army, -meritOfAnnihilation, -meritOfAnnihilation); }
