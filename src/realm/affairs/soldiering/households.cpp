#include "realm/affairs/soldiering/households.hpp"

#include <algorithm>

#include "realm/world/common/action_styles.hpp"
#include "store/actions.hpp"
#include "store/kinds.hpp"

namespace {

struct Household {
  Id influence, office, holder;
  static void fields(Fields& f) {
    using Self = Household;
    F(influence), F(office), F(holder);
  }
};

Action findHousehold(Influence faction, Id office) {
  for (Action household : getAction2Style(faction.story(), actionStyle::household))
    if (household->influence == faction->ID && decode<Household>(household->Content).office == office) return household;
  return {};
}

void beginSeason(Influence faction, Id office, Id holder) {
  addAction(faction.story(), actionStyle::household, daysPerRound * roundsPerSeason,
            encode(Household{faction->ID, office, holder}));
}

}  // namespace

void gatherHousehold(Hero appointed, Id office) {
  const Influence faction = appointed.influence();
  if (const Action former = findHousehold(faction, office))
    return former.Content(encode(Household{.influence = faction->ID, .office = office}));
  beginSeason(faction, office, appointed->ID);
}

void scatterHousehold(Influence faction, Id office) {
  if (const Action former = findHousehold(faction, office)) deleteAction(former);
  beginSeason(faction, office, {});
}

void scatterHouseholds(Hero leaving) {
  for (Id office : leaving->OfficalID) scatterHousehold(leaving.influence(), office);
}

bool isHouseholdScattered(Hero officer) {
  return std::ranges::any_of(officer->OfficalID, [officer](Id office) {
    const Action household = findHousehold(officer.influence(), office);
    return household && decode<Household>(household->Content).holder != officer->ID;
  });
}
