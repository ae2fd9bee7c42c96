#include "realm/world/army/experience.hpp"

namespace {

constexpr double leaderWeight = 0.00001, helperWeight = 0.000005;

Practice practiceFor(const StoryInfo& story, Exertion exertion, Id style) {
  if (exertion == Exertion::siege) return &HeroRow::GongCheng;
  if (exertion == Exertion::navyAttack || exertion == Exertion::siegeFromWater) return &HeroRow::ShuiBing;
  const Id kindOfStyle = story.reference.army_style[style].Type;
  for (const auto& [kind, practice] : practiceByKind)
    if (kind == kindOfStyle) return practice;
  return nullptr;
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
