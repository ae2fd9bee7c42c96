#pragma once
// How governors and armies have done over the years.
#include "store/records.hpp"

// Honours are given in the first month of the year.
bool isMonthOfHonours(const StoryInfo& story);

// A city's yearly records with their numbers. Valid until the next is written.
std::vector<std::pair<int, const CityYear*>> getYearsLatestFirst(City city);
double sumOfGovernance(const CityYear& year);
double sumOfCulture(const CityYear& year);

struct GovernorRecord {
  Hero governor;
  City city;
  double years;                     // of earlier records that name him
  double people, area, food, boom;  // growth a year
  double values, economy;           // the last year as a multiple of the first, divided by the years

  bool operator==(const GovernorRecord&) const = default;
};
// Of the capitals of sub-regions whose governor was there last year and in one before.
std::vector<GovernorRecord> getGovernorRecords(Influence faction);
// Its battle armies that have been unchanged for more than a year.
std::vector<Army> getSeasonedArmies(Influence faction);
