#pragma once
// Once a year the calendar can be revised, and that year's harvests are the better for it.
#include "store/records.hpp"

struct SkySurvey {
  std::vector<City> observatories;
  double northSouth = 0, eastWest = 0, density = 0, baseline = 0, technologies = 0, officials = 0;
  double bonus = 0;  // as a share of the harvest
};

// "" with two observatories or more.
std::string whyNoSkySurvey(Influence faction);
SkySurvey surveySky(Influence faction);
bool isCalendarRevised(Influence faction);
void reviseCalendar(Influence faction);
