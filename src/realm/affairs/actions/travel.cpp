#include "realm/affairs/actions/travel.hpp"

#include "realm/world/common/action_styles.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/actions.hpp"
#include "store/cities.hpp"
#include "store/kinds.hpp"

void Journey::fields(Fields& f) {
  using Self = Journey;
  F(from), F(city), F(hero);
}

void GovernorJourney::fields(Fields& f) {
  using Self = GovernorJourney;
  F(from), F(city), F(hero), F(influence), F(development), F(auto_immigrant), F(auto_soldier);
}

double getDays2MoveCity(Hero hero, City from, City to) {
  const double byCommand = std::ceil(getDays4Citys(from, to) * (1 - hero.Control() * 0.004));
  const double bySkill = std::ceil(byCommand * (1 - 0.1 * isHaveSkill(hero, heroSkill::speed)));
  return std::max(1.0, bySkill);
}

void setHeroMove2CityAction(Hero hero, Id from, Id to, double days) {
  if (!hero) return;
  addAction(hero.story(), actionStyle::journey, days, encode(Journey{from, to, hero->ID}));
  hero.Position({});
}

void setHeroMove2CityLeaderAction(Hero hero, Id from, Id to, double days, Id development, double autoImmigrant,
                                  double autoSoldier) {
  if (!hero) return;
  const GovernorJourney journey{from, to, hero->ID, hero->InfluenceID, development, autoImmigrant, autoSoldier};
  addAction(hero.story(), actionStyle::governorJourney, days, encode(journey));
  hero.Position({});
}
