#include "realm/affairs/actions/king_huai_pact.hpp"

#include "realm/world/common/reports.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "store/actions.hpp"
#include "store/history.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void KingHuaiPact::fields(Fields& f) {
  using Self = KingHuaiPact;
  F(city, "city"), F(influence, "influence");
}

namespace {

void crown(Influence conqueror) {
  if (!isKingOrEmperor(conqueror)) conqueror.edit().StyleID = factionRank::king;
  const std::string name = conqueror.Leader() ? conqueror.Leader().FullName() : conqueror->InfluenceName;
  const std::string deed = name + "率先攻入咸阳，按怀王之约即关中王。";
  if (isInfluence2Player(conqueror)) addInformationVicissitude(conqueror.story(), deed);
  addEvent(conqueror.story(), {.title = "即关中王", .content = deed, .image = "layouts/event/Hv011B"});
}

}  // namespace

void refreshHuaiWangZhiYue(Action action) {
  StoryInfo& story = action.story();
  const City city = story.cities[action->city];
  const Influence defender = story.influences[action->influence];
  if (defender && city.influence() == defender) return;
  deleteAction(action);
  if (!city || !defender) return;
  if (isOfHeartland(city.influence())) crown(city.influence());
  else addAlert(story, "主公，咸阳被异族占领，怀王之约取消。");
}
