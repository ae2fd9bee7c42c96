/*
 * Founds family halls on account of a young son whose father lives. The size of the family decides
 * which kinds are due, and found() then sets up whatever looks of that kind the city can still
 * take.
 */
#include "realm/life/family_halls.hpp"

#include "realm/governing/ancestral_halls.hpp"
#include "realm/officer/identity.hpp"
#include "realm/officer/kin.hpp"
#include "realm/officer/whereabouts.hpp"
#include "store/story.hpp"

namespace {

// The kinds of hall, as the looks number them.
enum HallKind { ofLivingGrandfather = 2, ofFather = 3, ofBrothers = 4, ofDeadGrandfather = 5 };

void found(Hero father, City city, HallKind kind) {
  if (!city) return;
  const std::vector<Id> looks = getLookID2AncestralHall2(father.story(), father->FamilyName, {kind});
  for (Id look : getAncestralHall2Build(city, looks)) setAncestralHall(city, look, father);
}

// A living grandfather is honoured where he is now; a dead one at his own place or, if he has
// none, at the father's.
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
  // Three sons of the grandfather bring two halls, his own and that of the brothers. The father's
  // hall is judged apart and counts daughters too, so one child can set off all three.
  if (std::ranges::count_if(getChildren(grandfather), isMale) >= 3) {
    honourGrandfather(father, grandfather);
    found(father, getCity2Position(father), ofBrothers);
  }
  if (getChildren(father).size() >= 2) found(father, getCity2Position(father), ofFather);
}
