#include "realm/world/officer/opinion.hpp"

#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/clan.hpp"

double getHeroGoodOpinion(Hero hero) { return hero->extra.good_opinion; }

void setHeroGoodOpinion(Hero hero, double change) {
  hero.edit().extra.good_opinion += change;
  const double opinion = getHeroGoodOpinion(hero);
  const Hero ruler = hero.influence().Leader();
  if (opinion <= 120 || !ruler) return;
  const double pride = getMathSQRT(getHeroTotal(hero)) + getMathSQRT(getFriendlyDValue(hero, ruler));
  if (opinion - pride > 100) joinFamily(hero, ruler->ID);
}
