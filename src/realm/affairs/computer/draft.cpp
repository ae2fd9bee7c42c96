#include "realm/affairs/computer/draft.hpp"

#include "realm/affairs/soldiering/departure.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/officer/roster.hpp"
#include "store/story.hpp"

Calling callingFor(ArmyPost post) {
  constexpr Calling callings[] = {Calling::commander, Calling::warrior, Calling::strategist};
  return callings[static_cast<int>(post)];
}

HeroRow makeOfficerFor(City city, ArmyPost post, bool byHall) {
  return makeHero2GiveFriendly(city, callingFor(post), byHall);
}

Draft::~Draft() {
  for (Hero officer : newOfficers) officer.story().heroes.remove(officer);
}

void Draft::appoint(ArmyPost post, Hero officer) {
  if (!officer) return;
  switch (post) {
    case ArmyPost::leader:
      if (row.Name.empty()) row.Name = officer.FullName() + "军";
      return army().LeaderID(officer->ID);
    case ArmyPost::lieutenant: return army().LieutenantID(officer->ID);
    case ArmyPost::counsellor: return army().CounsellorID(officer->ID);
  }
}

void Draft::appointNew(ArmyPost post, HeroRow officer, bool isTemporary) {
  appoint(post, newOfficers.emplace_back(addHero(std::move(officer), isTemporary)));
}

Army Draft::enlist() {
  newOfficers.clear();
  return addArmy(*row.story, row);
}

void marchAgainst(Army army, City target, const Route& route) {
  setOrder(army, {ArmyOrder::attack, target->ID, route});
  setArmyOutside(army);
}

void openCampaign(Army army, City target, const Route& route) {
  army.edit().extra.enemy_closed = army.edit().extra.be_beated = 2;
  marchAgainst(army, target, route);
}
