#include "realm/affairs/famous/effect.hpp"

#include <fmt/format.h>

#include "base/number_text.hpp"
#include "realm/world/common/reports.hpp"
#include "store/kinds.hpp"

void FamousEffect::fields(Fields& f) {
  using Self = FamousEffect;
  F(range), F(object), F(min_damage), F(max_damage), F(army_change), F(morale_change), F(hurt_change);
  F(set_status), F(hero_status), F(hero_status_count), F(chengfang_change);
  F(army_add), F(hunt_recover), F(hero_recover), F(area_add), F(people_add), F(shengyu_add);
  F(speciality_add), F(weapon_add), F(speciality);
}

void FamousUse::report(bool isPlayers, const std::string& who, const std::string& how, MapPoint where) const {
  const std::string content = fmt::format("{}因受到【{}】技能【{}】影响，{}。", who, user.FullName(), name, how);
  const News line{content, noteTopic::feats, where};
  isPlayers ? addMutingInfo(user.story(), line) : addEnermyInfo(user.story(), line);
}

void Phrases::addChange(const std::string& what, double change, std::string_view loss) {
  if (change != 0) push_back(fmt::format("{}{}{}", what, change > 0 ? "增加" : loss, numberText(std::abs(change))));
}
