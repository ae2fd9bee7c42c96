#include "realm/affairs/dynasty/dissolution.hpp"

#include "base/lists.hpp"
#include "realm/affairs/actions/coalition.hpp"
#include "realm/affairs/court/court.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/identity.hpp"
#include "store/actions.hpp"
#include "store/factions.hpp"
#include "store/history.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

namespace {

// What the contents of all processes have in common.
struct Parties {
  Id influence, target_influence, attack_influence;
  static void fields(Fields& f) {
    using Self = Parties;
    F(influence, "influence"), F(target_influence, "influence"), F(attack_influence, "influence");
  }
};

// They are not deleted: each handler knows how to bring its travellers home, and what a victory means.
void hurryProcesses(StoryInfo& story, Id faction) {
  // A coalition outlives its target: what its victory is worth is told when the year is over.
  for (Action action : getAction2Style(story, actionStyle::coalition)) {
    auto coalition = decode<Coalition>(action->Content);
    if (coalition.target_influence == faction) coalition.target_influence = {};
    removeFirst(coalition.league_influence, faction);
    action.Content(encode(coalition));
  }
  for (Action action : story.actions.all()) {
    const auto parties = decode<Parties>(action->Content);
    if (isOneOf(faction, {parties.influence, parties.target_influence, parties.attack_influence}))
      action.edit().Days = std::min<double>(action->Days, 1);
  }
}

void passOn(Hero hero, Influence heir) {
  if (heir && isLive(hero)) hero.InfluenceID(heir->ID);
  else if (isLive(hero) && !isHero2SpecialityIdentity(hero)) setSimpleHero(hero);
  else hero.InfluenceID({});
}

}  // namespace

void stepDown(Influence faction) {
  faction.edit().isShow = 0;
  clearInfluenceLeague(faction.story(), faction->ID);
  if (const Hero ruler = faction.Leader()) passCourtOn(ruler, {});
}

void recordFall(Influence state, Influence victor, const std::string& deed) {
  if (state && state->InfluenceName != state.Leader().FullName() && isInfluence2Player(victor))
    addInformationVicissitude(state.story(), victor->InfluenceName + deed + state->InfluenceName + "。");
}

void dissolve(Influence faction, Influence heir) {
  StoryInfo& story = faction.story();
  for (Hero hero : story.influenceHeroes.of(faction->ID)) passOn(hero, heir);
  for (Item item : story.items.all())
    if (item->InfluenceID == faction->ID) item.edit().InfluenceID = heir->ID;
  for (Army volunteers : story.armies.all())
    if (volunteers->extra.volunteer_influence == faction->ID) volunteers.edit().extra.volunteer_influence = heir->ID;
  for (Influence other : story.influences.all())
    if (other->extra.league_record.find(faction->ID)) other.edit().extra.league_record.erase(faction->ID);
  hurryProcesses(story, faction->ID);
  story.influences.remove(faction);
}
