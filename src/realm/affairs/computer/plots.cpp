#include "realm/affairs/computer/plots.hpp"

#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

constexpr double plotPace = 400;  // map points a day

double composureOf(Army army) {
  double wits = 0;
  for (Hero officer : army.officers()) wits = std::max(wits, officer.Intelligence());
  double composure = wits / 2 + getMathSQRT(army->Morale * 100) / 2;
  if (const Hero leader = army.Leader()) {
    const double practice = leader->BuBing + leader->QiBing + leader->GongNu + leader->QiShe + leader->ShuiBing +
                            leader->GongCheng + 2 * leader->MouLue;
    composure += 2.5 * leader.Control() + std::trunc(getMathSQRT(practice));
    if (isHaveSkill(leader, heroSkill::discipline) > 0) composure += 100;
  }
  return composure + (isHaveSkill(army.Counsellor(), heroSkill::divination) > 0 ? 80 : 0);
}

double cunningOf(Hero planner, Army army) {
  const double level = isHaveSkill(planner, heroSkill::confusion);
  return planner.Intelligence() * (std::max(1.0, getMathSQRT(planner->MouLue)) + 0.08 * level) * (1 + 0.06 * level) +
         0.05 * getFriendlyDValue(planner, army.Leader());
}

double witsAgainstPlots(Army army) {
  for (Hero officer : {army.Counsellor(), army.Leader(), army.Lieutenant()})
    if (officer) return officer.Intelligence();
  return 0;
}

}  // namespace

double getChaosOdds(Hero planner, Army army) { return composureOf(army) - cunningOf(planner, army); }

Hero findPlotter(const std::vector<Hero>& officers, Army army) {
  Hero best;
  double toBeat = composureOf(army);
  for (Hero officer : officers)
    if (const double cunning = cunningOf(officer, army); cunning > toBeat) {
      best = officer;
      toBeat = cunning;
    }
  return best;
}

double getChaosDays(Hero planner, Army army) {
  return std::trunc(5 + (planner.Intelligence() - witsAgainstPlots(army)) / 10);
}

double getPlotDays(City city, Army army) { return std::ceil(distance(city.point(), army.point()) / plotPace); }

void gainFromPlot(Hero planner) {
  Random& random = planner.story().random;
  planner.edit().isAction = 1;
  planner.edit().MouLue += random.whole(5, 9);
  addHeroExp(planner, Attribute::intelligence, std::ceil((150 - planner.Intelligence()) * random.range(0, 1.5) * 0.5));
}
