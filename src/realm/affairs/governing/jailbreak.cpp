#include "realm/affairs/governing/jailbreak.hpp"

#include <cmath>

#include "realm/affairs/life/allegiance.hpp"
#include "realm/affairs/life/prisoners.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/story.hpp"

namespace {

Hero getKeeper(City city) {
  if (const Hero governor = city.Leader()) return governor;
  return city.influence() ? getMaxTotalHero(city) : Hero();
}

// The more they are, the harder they are to watch.
Hero drawEscaper(City city, Hero keeper, const std::vector<Hero>& prisoners) {
  Random& random = city.story().random;
  if (!keeper) return random.pickCentred(prisoners);
  const double guard = getHeroTotal(keeper) + city->ChengFang / 10 + city->ArmyCount / 1000;
  const double crowd = 20 * static_cast<double>(prisoners.size());
  for (Hero prisoner : prisoners)
    if (guard < getHeroTotal(prisoner) + crowd + random.range(0, 30)) return prisoner;
  return {};
}

void goHome(Hero escaper, City prison) {
  const Influence faction = escaper.influence();
  const City home =
      faction ? getNearestCity(prison.story(), prison.point(), {{}, faction->ID, prison->ID}, isEnterableCity2Hero)
              : City();
  if (!home) return setSimpleHero(escaper);
  returnToService(escaper, faction, home);
}

void turnAgainst(Hero escaper, Hero keeper) {
  const double gap = keeper->Friendly - escaper->Friendly;
  if (std::abs(gap) > 10) escaper.Friendly(escaper->Friendly - std::copysign(escaper.story().random.whole(1, 10), gap));
}

}  // namespace

void refreshPrisonerEscape(City city) {
  if (!city.isMatchCityLook(Look::mainCity)) return;
  StoryInfo& story = city.story();
  const std::vector<Hero> prisoners = getCityHero2Prisoner(city);
  if (prisoners.empty() || !story.random.chance(0.5)) return;
  const Hero keeper = getKeeper(city);
  const Hero escaper = drawEscaper(city, keeper, prisoners);
  if (!escaper) return;
  goHome(escaper, city);
  if (keeper) turnAgainst(escaper, keeper);

  News line{"关押在【" + city.Name() + "】的" + escaper.FullName() + "越狱逃跑了。", noteTopic::stateAffairs,
            city.point()};
  if (!isCity2Player(city) && !isHero2Player(escaper)) return addEnermyInfo(story, line);
  line.content = "主公，" + line.content;
  addMutingInfo(story, line);
  tellOfEscape(escaper);
}
