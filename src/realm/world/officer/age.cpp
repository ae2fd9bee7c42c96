#include "realm/world/officer/age.hpp"

#include "base/calendar.hpp"
#include "realm/world/officer/identity.hpp"
#include "store/story.hpp"

bool isBorn(Hero hero) { return hero && hero->BirthRound <= hero.story().round(); }

int getHeroAge(Hero hero) {
  return isLive(hero) ? (hero.story().round() - hero->BirthRound) / roundsPerYear : getHeroLongevity(hero);
}

int getHeroLongevity(Hero hero) { return (hero->DeathRound - hero->BirthRound) / roundsPerYear; }

bool isBirthday(Hero hero) { return hero && getMonth(hero->BirthRound) == getMonth(hero.story().round()); }

std::string getHeroStatusName(Hero hero) {
  static constexpr std::pair<int, const char*> stages[] = {{60, "少年"}, {50, "青年"}, {40, "壮年"}, {30, "英年"},
                                                           {20, "中年"}, {10, "老年"}, {5, "暮年"},  {0, "枯年"}};
  const int yearsLeft = (hero->DeathRound - hero.story().round()) / roundsPerYear;
  for (const auto& [least, name] : stages)
    if (yearsLeft >= least) return name;
  return "已故";
}

std::string getHeroZodiac(Hero hero) { return getYear2Animal(hero->BirthRound); }
