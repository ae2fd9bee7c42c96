#include "realm/world/officer/duellist.hpp"

#include "store/story.hpp"

namespace {

const SoloRow& figureOf(Hero hero) { return hero.story().reference.hero_solo[hero->SoloID]; }

}  // namespace

std::optional<Duellist> getProperty2Solo(Hero hero, double morale) {
  const double strengthLeft = hero->extra.solo_blood;
  if (!hero || (strengthLeft >= 0 && strengthLeft <= beatenDown)) return {};
  const double blood = strengthLeft > 0 ? strengthLeft : std::ceil(200 + 5 * getMathSQRT(hero.Power())) * 10;
  Duellist duellist{.hero = hero,
                    .blood = blood,
                    .max_blood = blood,
                    .morale = morale,
                    .order = blood + hero.Power() * 1.5 + hero.Intelligence()};
  duellist.intelligence = std::clamp(std::floor(hero.Intelligence() + morale * 0.5), 0.0, duellist.max_intelligence);
  return duellist;
}

bool isNoChaos2Solo(Hero hero) { return figureOf(hero).Chaos > 0; }
bool isKeepExcited2Solo(Hero hero) { return figureOf(hero).Excited > 0; }
double getCatchPrisoner2Solo(Hero hero) { return figureOf(hero).CatchPrisoner; }
