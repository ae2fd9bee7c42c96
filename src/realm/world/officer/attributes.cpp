#include "realm/world/officer/attributes.hpp"

namespace {

struct Columns {
  double (Hero::*today)() const;
  Whole<1, 199> HeroRow::*base;
  Count HeroRow::*experience;
};

const Columns& columnsOf(Attribute attribute) {
  static constexpr Columns columns[] = {
      {&Hero::Control, &HeroRow::baseControl, &HeroRow::ControlExperience},
      {&Hero::Power, &HeroRow::basePower, &HeroRow::PowerExperience},
      {&Hero::Intelligence, &HeroRow::baseIntelligence, &HeroRow::IntelligenceExperience},
      {&Hero::Knowledge, &HeroRow::baseKnowledge, &HeroRow::KnowledgeExperience},
  };
  static_assert(std::size(columns) == std::size(allAttributes));
  return columns[indexOf(attribute)];
}

Count& experienceOf(Hero hero, Attribute attribute) { return hero.edit().*columnsOf(attribute).experience; }

}  // namespace

double getAttribute(Hero hero, Attribute attribute) { return (hero.*columnsOf(attribute).today)(); }

void addAttribute(Hero hero, Attribute attribute, double points) { hero.edit().*columnsOf(attribute).base += points; }

void addAttributes(Hero hero, double control, double power, double intelligence, double knowledge) {
  addAttribute(hero, Attribute::control, control);
  addAttribute(hero, Attribute::power, power);
  addAttribute(hero, Attribute::intelligence, intelligence);
  addAttribute(hero, Attribute::knowledge, knowledge);
}

Attribute getLeadingAttribute(Hero hero) {
  return std::ranges::max(allAttributes, {}, [&](Attribute attribute) { return getAttribute(hero, attribute); });
}

bool isMartial(Hero hero) { return hero.Control() + hero.Power() > hero.Intelligence() + hero.Knowledge(); }

double getHeroTotal(Hero hero) { return hero.Control() + hero.Power() + hero.Intelligence() + hero.Knowledge(); }

double getHero2ArmyWeight(Hero hero) {
  return std::trunc(hero.Power() * 80 + hero.Control() * 30 + hero.Knowledge() * 20 + hero.Intelligence() * 10 +
                    hero->Credit * 0.5);
}

void addHeroExp(Hero hero, Attribute attribute, double amount) {
  constexpr double limitOfPractice = 150;
  if (getAttribute(hero, attribute) >= limitOfPractice) return;
  Count& experience = experienceOf(hero, attribute);
  experience += amount;
  if (experience < UPDATE_PROPERTY) return;
  experience -= UPDATE_PROPERTY;
  addAttribute(hero, attribute, 1);
}
