#include "realm/world/officer/salary.hpp"

#include "realm/world/officer/aptitudes.hpp"

double getTotalIncome(Hero hero) {
  return std::max(0.0, getOfficalIncome(hero) + getCreditIncome(hero) + getAblityIncome(hero) +
                           getExperienceIncome(hero) - getFamilyIncome(hero));
}

double getOfficalIncome(Hero hero) { return hero->Income + sumOverOffices(hero, &OfficeRow::Income); }

double getCreditIncome(Hero hero) { return std::trunc(hero->Credit / 3); }

double getAblityIncome(Hero hero) {
  double pay = 0;
  for (double ability : {hero.Control(), hero.Power(), hero.Intelligence(), hero.Knowledge()}) {
    const double excess = std::max(0.0, ability - 100);
    pay += excess * excess;
  }
  return pay;
}

double getExperienceIncome(Hero hero) { return std::trunc(getTotalPractice(hero) / 4); }

double getFamilyIncome(Hero hero) {
  const Influence faction = hero.influence();
  return faction ? std::trunc(hero->Income * faction->FoodPrice / 100) : 0;
}

double getOfficalIncome2Type(Hero hero, OfficeKind kind) {
  const OfficeRow* office = getOffical(hero, kind);
  return office ? office->Income : 0;
}
