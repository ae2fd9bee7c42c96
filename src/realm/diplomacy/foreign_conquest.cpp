#include "realm/diplomacy/foreign_conquest.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "realm/common/reports.hpp"
#include "realm/diplomacy/relations.hpp"
#include "realm/faction/codes.hpp"
#include "realm/faction/faction.hpp"
#include "realm/faction/names.hpp"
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

}  // namespace

void setFirstSurrender2Culture(Influence conqueror, City city) {
  const Id culture = city->CultureID;
  if (!city || !isInfluence2Player(conqueror) || !isOfHeartland(conqueror)) return;
  if (!culture || culture == cultureCode::heartland || !addOnce(conqueror.edit().extra.surrender_culture, culture))
    return;
  const Neighbours* known = std::ranges::find(neighbours, culture, &Neighbours::culture);
  if (known == std::end(neighbours)) return;

  StoryInfo& story = city.story();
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
