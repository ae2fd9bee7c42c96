#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// What the counsellor would have his ruler look at now.

struct Advice {
  // The most pressing first.
  enum Kind {
    starvation,   // the armies' food will not last the season
    invasion,     // soon, and by men whom its defenders are no match for
    doomedArmy,   // in a fight that it will not outlast
    overmatched,  // by an enemy next door, whom it is wiser to serve
    surrender,    // of a lord who has little left
    vassalage,    // of a weaker neighbour
    alliance,     // with a neighbour; all three would agree
    undefended,
    support,       // for an attack that may fail, and that others near by would win
    mobilisation,  // men who could serve, and garrisons that could spare an army
    outnumbered,   // by the foes around, while others can spare some men
    armyFood,
    money,
    mutiny,
    ambition,
    calamity,
    hunger,
    disloyalty,
    crime,  // of an officer, and proved
    noGovernor,
    nothingOnSale,  // as in a city that has just changed hands
    sacrifice,      // this month's, for which all is ready
    stoppedWork,
    fullGranary,
    idleMoney,
    easyPrize,    // a neighbour that idle armies would clearly beat
    jointAttack,  // a neighbour that those of all cities around it would probably beat together
    raid,         // an attack that the garrison can stand, or that is months away
    strayArmies,  // in the field, without an errand
    idleArmies,   // in cities far from any enemy
    ministers,    // posts are vacant, and officials free
    offices,      // are vacant, and officers without one would fit
    rewards,      // of achievements, which wait to be claimed
  };
  Kind kind = invasion;
  City city;  // it is about a city, an officer, an army in the field, or else a matter of the whole faction
  Hero hero;
  std::string trouble, remedy;
  Army army = {};
  std::string matter = {};
  std::string waits = {};  // why nothing more can be done about it now
  int others = 0;          // so many more, for whom this line speaks too
  bool isDanger() const { return kind <= overmatched; }
  bool operator==(const Advice&) const = default;
};

// How a city gets stronger by its own men, for idle money or a small share of the treasury: by an army, while its
// garrison is large enough for one.
enum class Armament { none, army, recruits };
Armament findArmament(City city, double idleMoney);

// Dangers come first, and what else has to wait comes last.
std::vector<Advice> getAdvice(Influence faction);
// No more lines than can be read at once: from the least pressing kind on, one line speaks for all of a kind. It always
// does so for what one order settles everywhere.
std::vector<Advice> getBriefAdvice(Influence faction);
