#pragma once
#include <vector>

#include "realm/affairs/computer/generated_officers.hpp"
#include "realm/world/army/army_post.hpp"
#include "store/records.hpp"

// What an officer must be cut out for to fill the post; such a one of the city, who is not stored.
Calling callingFor(ArmyPost post);
HeroRow makeOfficerFor(City city, ArmyPost post, bool byHall = true);

// An army that is being put together and may yet come to nothing. Officers made for it must be stored before it can be
// measured and equipped; unless it is enlisted, they vanish with it.
class Draft {
 public:
  explicit Draft(ArmyRow row) : row(std::move(row)) {}
  Draft(Draft&&) = default;
  ~Draft();

  // Good until the draft is moved.
  Army army() { return Army(&row); }
  // An army that has no name yet is called after its leader.
  void appoint(ArmyPost post, Hero officer);
  // One who serves for this campaign alone, and one who stays.
  void appointTemporary(ArmyPost post, HeroRow officer) { appointNew(post, std::move(officer), true); }
  void appointLasting(ArmyPost post, HeroRow officer) { appointNew(post, std::move(officer), false); }
  // Stores the army, which still stands in its city.
  Army enlist();

 private:
  void appointNew(ArmyPost post, HeroRow officer, bool isTemporary);

  ArmyRow row;
  std::vector<Hero> newOfficers;
};

// The army leaves its city along the route, against the target.
void marchAgainst(Army army, City target, const Route& route);
// The same for a lord's own campaign: it drops its other orders and fights whoever stands in its way.
void openCampaign(Army army, City target, const Route& route);
