#include "realm/affairs/life/family_halls.hpp"

#include "base/lists.hpp"
#include "realm/affairs/governing/ancestral_halls.hpp"
#include "realm/affairs/governing/buildings.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/story.hpp"

namespace {

// The kinds of hall, as the looks number them.
enum HallKind { ofLivingGrandfather = 2, ofFather = 3, ofBrothers = 4, ofDeadGrandfather = 5 };

constexpr std::size_t childrenOfALargeHouse = 2;  // to more no official becomes a father

void found(Hero father, City city, HallKind kind, std::optional<Hero> founder = {}) {
  if (!city) return;
  const std::vector<Id> looks = getLookID2AncestralHall2(father.story(), father->FamilyName, {kind});
  for (Id look : getUnbuilt(city, looks)) setAncestralHall(city, look, founder.value_or(father));
}

void honourGrandfather(Hero father, Hero grandfather) {
  if (isLive(grandfather)) return found(father, getCity2Position(grandfather), ofLivingGrandfather);
  const City birthplace = getCity2Place(grandfather);
  found(father, birthplace ? birthplace : getCity2Place(father), ofDeadGrandfather);
}

}  // namespace

void initAncestralHall2Child(Hero child) {
  const Hero father = child.Father();
  if (!isChild(child) || !isMale(child) || !isLive(father)) return;
  const Hero grandfather = father.Father();
  if (std::ranges::count_if(getChildren(grandfather), isMale) >= 3) {
    honourGrandfather(father, grandfather);
    found(father, getCity2Position(father), ofBrothers);
  }
  if (getChildren(father).size() >= childrenOfALargeHouse) found(father, getCity2Position(father), ofFather);
}

void foundHallsOfNewborn(Hero father) {
  const City home = getCity2Position(father);
  if (const Hero grandfather = father.Father()) {
    const City birthplace = getCity2Place(grandfather);
    if (isLive(grandfather)) found(father, getCity2Position(grandfather), ofLivingGrandfather);
    else found(father, birthplace ? birthplace : home, ofDeadGrandfather);
    if (std::ranges::count_if(getChildren(grandfather), isMale) >= 3) found(father, home, ofBrothers);
  }
  if (getChildren(father).size() >= childrenOfALargeHouse) found(father, home, ofFather);
}

void foundHallsOfTheDead(Hero father) {
  const std::vector<Hero> children = getChildren(father);
  if (children.empty()) return;
  City city = getCity2Place(father);
  if (!city) {
    const auto settled = filtered(children, [](Hero child) { return bool(getCity2Position(child)); });
    city = getCity2Position(father.story().random.pick(settled));
  }
  if (children.size() >= childrenOfALargeHouse) found(father, city, ofDeadGrandfather, father.Father());
  if (std::ranges::any_of(getBrother(father), isMale)) found(father, city, ofLivingGrandfather, father.Father());
}
