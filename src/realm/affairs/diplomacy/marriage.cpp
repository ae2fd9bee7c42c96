#include "realm/affairs/diplomacy/marriage.hpp"

#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"

std::vector<Hero> getRulersDaughters(Influence faction) {
  std::vector<Hero> daughters;
  for (Influence other : getAllInfluence2Show(faction.story())) {
    if (other == faction || !other.Leader()) continue;
    for (Hero child : getChildren(other.Leader()))
      if (isMiss(child) && !isPrisoner(child) && !isLeader2Influence(child) && !getArmyAround(child))
        daughters.push_back(child);
  }
  return daughters;
}

bool marryRulersDaughter(Hero groom, Hero bride) {
  const Influence house = groom.influence();
  const Id inLaws = bride.Father()->InfluenceID;
  if (!house || !addCouple(groom, bride)) return false;
  const City home = getSeatOrAnyCity(house);
  setInfluence(bride, isLeader2Influence(groom) ? HeroIdentity::consort : HeroIdentity::official, house->ID,
               home ? std::optional(home->ID) : std::nullopt);
  bride.edit().isShow = 1;
  if (!inLaws || isLeague2Influence(house, inLaws)) return false;
  setInfluenceLeague(house, inLaws, 100, Tie::league, roundsPerYear);
  return true;
}
