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

}  // namespace

void gatherHousehold(Hero appointed, Id office) {
  Household household{.influence = appointed->InfluenceID, .office = office};
  if (const Action former = findHousehold(appointed.influence(), office)) return former.Content(encode(household));
  household.holder = appointed->ID;
  addAction(appointed.story(), actionStyle::household, daysPerRound * roundsPerSeason, encode(household));
}

bool isHouseholdScattered(Hero officer) {
  return std::ranges::any_of(officer->OfficalID, [officer](Id office) {
    const Action household = findHousehold(officer.influence(), office);
    return household && decode<Household>(household->Content).holder != officer->ID;
  });
}
