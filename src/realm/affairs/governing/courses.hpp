#pragma once
// What an academy teaches, and what its staff make of that. Without a course every figure is 0 and every list empty.
#include <array>

#include "store/records.hpp"

// extra.learning_type counts from 1 to this; 0 is no course.
constexpr int courseCount = 8;

// Its graduates of a season.
double getHeroCount2Learning(City academy);

// What they may hope to become.
struct GraduateProspect {
  std::array<double, 4> attributes{};  // in the order of allAttributes; each reaches 75 to 89 percent of it
  double battleSkills = 0, intelligenceSkills = 0, manageSkills = 0;  // levels
  double friendly = 0;                                                // how far their affinity lies from the ruler's
  std::vector<Id> ambitions, qualities;
};
GraduateProspect getProspect2Learning(City academy);

// Sets what the present course needs, for that many graduates. What was delivered before is lost.
void resetSpeciality2Learning(City academy, double graduates);
// What is still missing of one need: here, and in all academies of its faction.
double getLackSpecialityCount2City(City academy, Id need);
double getLackSpecialityCount2Influence(City academy, Id need);
// Whether it has a course and all that this needs.
bool isDone2Learning(City academy);
