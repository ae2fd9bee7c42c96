#pragma once
// Which armies could go where: what the counsellor proposes, and what several cities do together.
#include "realm/throne/army/marching.hpp"
#include "realm/throne/officer/postings.hpp"

// A city's armies that have no errand. None while foes march on it; on the border one stays behind where the
// garrison is smaller than any of them.
std::vector<Army> getArmiesForCampaign(City city);
// The same of a city inside the realm that its garrison can guard alone.
std::vector<Army> getArmiesToSpare(City city);

// Where the player's armies stand best against it: of the cities that have any, and lie not much farther off than
// the nearest, the first that would beat it, or else that could hold their own, or else the nearest. One that is
// about to fall comes last.
City findBaseAgainst(City foe);
// The nearest city that all idle armies together would clearly beat within their rations, unless another army of
// ours is after it, others will have taken it by then, or its lord would crush us for it. None where not one can be
// spared; else all go, as a city gained is worth more than a last guard. They need not wait for a quiet border: who
// takes no cities loses his. Only the ruler's seat keeps them while the foes around outnumber it.
std::optional<CityArmyGo> findEasyPrize(City city);

// From the nearest city whose idle armies would turn an uncertain attack of this one into a clear victory, if they are
// there in time. None once others are after the same goal.
std::optional<CityArmyGo> findSupport(Army besieger);

// 合兵: the idle armies of all cities around a hostile one march on it together.
struct JointAttack {
  Influence faction;
  City foe;
  std::vector<CityArmyGo> marches = {};
  MarchOutlook outlook = {};

  std::vector<Army> armies() const;
  bool startsWar() const;

  std::string question() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};
// The one that promises most; none where it is likely to fail.
std::optional<JointAttack> findJointAttack(Influence faction);

// As many armies as a city lacks to match its foes, from the nearest city that can spare them in time. If only several
// can together, from the one that sends most: once they are under way, the next call finds the others.
std::optional<CityArmyGo> findRelief(City besieged);
// The nearest armies that wait in the field and can be there in time, if they are enough by themselves.
std::vector<Army> findRescuers(City besieged);
// The days until its attackers have taken it; never, if it holds.
double getDaysUntilFall(City besieged);
// It would fall even with twice its men. Any other holds out until help comes, or wears its attackers down.
bool isHopeless(City besieged);
// Who is raised on the eve of its fall is lost with it.
bool hasTimeToArm(City city);
// All armies of a hopeless city that will fall within a month, to the nearest of ours that nobody attacks, if that
// is no more than a month away.
std::optional<CityArmyGo> findRefuge(City doomed);
// The same of its officers outside the armies, who would be captured there; the ruler among them.
std::optional<MoveHero> findEscape(City doomed);

// 调往边境: the armies of these cities that have no errand and no foe near join those of the nearest cities that are on the
// border or under attack.
struct MarchToBorder {
  Influence faction;
  std::vector<City> cities;

  std::vector<CityArmyGo> marches() const;

  std::string question() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 调集援军: armies from elsewhere join those of a city, to beat a foe together.
struct MarchToJoin {
  City city, foe;
  std::vector<CityArmyGo> marches = {};
  std::vector<Army> waiting = {};          // in the field, without an errand
  int days = 0;                            // until the last of them has come
  MarchOutlook outlook;                    // of an attack by all of them
  bool isEnough = false;                   // to count on it
  double daysLeft = FightForecast::never;  // until the city itself falls
  // The nearest that could come, but for the guard that it keeps.
  Army guard = {};
  int daysOfGuard = 0;

  std::string question() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};
// Those that have no errand, first in the field and then in the cities, the nearest before all others, until they are
// enough.
MarchToJoin callForHelp(City city, City foe);
