#include "realm/affairs/diplomacy/foreign_conquest.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/relations.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"

namespace {

struct Neighbours {
  Id culture;
  const char *people, *lords;
};
constexpr Neighbours neighbours[] = {{cultureCode::nomad, "游牧", "游牧"},
                                     {cultureCode::wa, "倭国", "倭地"},
                                     {cultureCode::westernRegions, "西域", "西域"}};

void celebrate(City city) {
  addEvent(
      city.story(),
      {.title = "首克一城",
       .content =
           "【" + city.Name() +
           "】破了，城头换了旗。入城那天，旗手走得比谁都慢，好让满城的人看清旗上的字。四方诸侯，也都在打听这面旗。",
       .image = "images/event/triumph",
       .sound = "sound/effect/story_triumph.ogg"});
}

}  // namespace

void setFirstSurrender2Culture(Influence conqueror, City city) {
  const Id culture = city->CultureID;
  if (!city || !culture || !isInfluence2Player(conqueror)) return;
  const bool isFirstOfAll = conqueror->extra.surrender_culture.empty();
  if (!addOnce(conqueror.edit().extra.surrender_culture, culture)) return;
  StoryInfo& story = city.story();
  const Neighbours* known = std::ranges::find(neighbours, culture, &Neighbours::culture);
  if (!isOfHeartland(conqueror) || known == std::end(neighbours)) {
    if (isFirstOfAll) celebrate(city);
    return;
  }

  for (City own : getInfluenceCity(conqueror, Look::mainCity)) {
    own.edit().ShengYu += story.random.randomNumber(5, 10);
    own.edit().MinZhong += story.random.randomNumber(20, 50);
  }
  joinInLeague(filtered(getAllInfluence2Show(story), [&](Influence lord) { return lord->CultureID == culture; }), 100);
  addEvent(story,
           {.title = fmt::format("攻陷{}", known->people),
            .content = fmt::format("我华夏大军首次攻陷{}城市，我方各地声誉和民忠大增。{}各势力已结为同盟，抵御我军。",
                                   known->people, known->lords),
            .image = "layouts/event/C1to" + culture.text()});
}
