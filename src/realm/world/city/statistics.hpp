#pragma once
#include "store/records.hpp"

// A city's figures, year by year. Attached places keep none.

// Older years are forgotten, but for those whose governor lives and serves the player.
constexpr int yearsOfCityRecords = 20;

// All its years by their numbers; one year, null when there is no record. Valid until the next write.
const Map<CityYear>& getCityData(City city);
const CityYear* getCityData(City city, int year);
// One figure of a year, 0 when there is none: getCityData2Value(city, year, &CityYear::fu).
double getCityData2Value(City city, int year, double CityYear::*figure);

// Adds to a figure of the current year: setCityData2Value(city, &CityYear::bm, wages).
void setCityData2Value(City city, double CityYear::*figure, double amount);
// The same for the imports or exports of one sub-region.
void setCityData2Value(City city, Map<double> CityYear::*figures, Id area, double amount);

// Begins the current year's record of a main city anew: with the given places, or with those attached to it.
void setCityData(City city, const std::vector<City>& places);
void setCityData(City city);
