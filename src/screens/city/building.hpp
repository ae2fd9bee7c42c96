#pragma once
// The player builds in his city.
#include "screens/city/sites.hpp"
#include "toolkit/global/played_game.hpp"

enum class SiteState { ready, wanting, locked, standing };  // wanting: money or goods; locked: people or level
// `held` are the goods of the city's faction.
SiteState getSiteState(City city, const CitySite& site, const Stock& held);
std::string getSiteName(City city, const CitySite& site);
// Rich, several lines: what it brings, and what it would take.
std::string describeSite(City city, const CitySite& site);

// A building opens its window, a plot what may be built on it, and a free slot asks whether to build.
void openCitySite(City city, const CitySite& site, PlayedGame game);
void askToBuildAll(City city, PlayedGame game);
// As much as money, goods and the cities' sizes allow, those named first before the others.
void askToBuildIn(const std::vector<City>& cities, PlayedGame game);

// Another picture for a port or a pass that was built in play.
void openCityLooks(City city, PlayedGame game);
