#pragma once
// Certain great works, once finished, let a city rise to the level of a capital.
#include "realm/throne/rites/requirement.hpp"
#include "store/records.hpp"

struct EngineeringRow;

struct CapitalSite {
  enum State { workLacking, barred, ready, raised };
  const EngineeringRow* work;
  City city;
  State state;
  Requirements requirements;
};

// The works that name a capital, and any other that the faction has finished, which offers its own city.
std::vector<CapitalSite> getCapitalSites(Influence faction);
// At once, for the materials alone. False when the site is not ready.
bool raiseCapital(Influence faction, Id work);
