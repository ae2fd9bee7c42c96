#pragma once
#include "store/records.hpp"

// Places that hang on another: buildings, plots and outposts on their city, passes, dependent facilities.

// The city that it is attached to; nothing for a place that stands by itself.
City isAttachedCity(City city);
// That city, or the place itself when it has none.
City getMainCity(City city);
// "咸阳·望楼": many that are attached share a name.
std::string getFullName(City place);
// The main city that a pass belongs to.
City isPassMainCity(City city);
// The places that depend on this one.
std::vector<City> getUpperCity(City city);

// The places attached to it: all, or those of one look group.
std::vector<City> getAttachedCity(City city);
std::vector<City> getAttachedCity(City city, Look group);
// The same of its main city.
std::vector<City> getAttachedCity2Main(City city);
std::vector<City> getAttachedCity2Main(City city, Look group);
// Its defence outposts.
std::vector<City> getCityDefense2City(City city);
