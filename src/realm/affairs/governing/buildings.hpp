#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// Building inside a city. It takes no days: the faction pays, the city earns, and the building stands.

// The attached place of that look; a city has each look once.
City getCityBuilding(City city, Id look);
// A plot with nothing on it: never built on, or cleared.
bool isVacantPlot(City place);
// Whether such a plot may carry it. A cleared one has forgotten what it was meant for, and takes anything.
bool isMeantFor(City plot, const CityLookRow& look);
// What a vacant plot may carry and its city lacks.
std::vector<Id> getPlotOffers(City plot);

struct BuildingPrice {
  double money = 0;
  Stock goods;
};
BuildingPrice getBuildingPrice(const StoryInfo& story, const std::vector<Id>& looks);

// Whether the city is large enough for it, whatever it costs.
bool hasGrownFor(City city, Id look);
// "" when it can be built. `held` are the faction's goods, summed once for many questions.
std::string whyNotBuild(City city, Id look, const Stock& held);
std::string whyNotBuild(City city, Id look);

// Without any test or price: a plot becomes such a building; the city gets one more.
void furnishPlot(City building, City city, Id look);
City raiseBuilding(City city, Id look);
// Each gives the building, or nothing when it is refused.
City buildInCity(City city, Id look);
City buildOnPlot(City plot, Id look);

// All of these looks that the city lacks, at once. Only the price counts, not the city's size.
std::vector<Id> getUnbuilt(City city, const std::vector<Id>& looks);
std::string whyNotBuildAll(City city, const std::vector<Id>& looks);
bool buildAllInCity(City city, const std::vector<Id>& looks);

// The same in several cities of one faction, as far as it can be done now.
struct CityPlan {
  City city;
  std::vector<Id> looks;
  bool operator==(const CityPlan&) const = default;
};
// What is left of the plans where, one after another, money, goods and each city's size are enough.
std::vector<CityPlan> getWithinMeans(const std::vector<CityPlan>& plans);
void build(const std::vector<CityPlan>& plans);
