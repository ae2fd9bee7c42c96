#pragma once
// The council's measures for its officers.
#include "realm/throne/council/measure.hpp"
#include "realm/world/officer/offices.hpp"

// Money for the fiefs of titled lords, who develop them.
CouncilMeasure draftFiefFunds(Influence faction);

// Its free officers who hold no office of that kind, the ruler aside.
std::vector<Hero> getOfficersWithout(Influence faction, OfficeKind kind);
struct OfficeMatches {
  CouncilMeasure measure;
  std::string remark;  // on those for whom no office was found; "" when all have one
};
// In the order in which they were picked, each is offered the highest free office that he may hold.
OfficeMatches draftAppointments(Influence faction, OfficeKind kind, const std::vector<Hero>& officers);
