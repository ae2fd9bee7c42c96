#pragma once
#include "realm/world/goods/speciality.hpp"
#include "store/records.hpp"

// The goods that a city makes, has stopped making, and offers to its caravans. A good that is listed twice is made
// twice: the first two lists take a name again, and give up one entry at a time.

std::vector<Speciality> getCitySpeciality2Produce(City city);
double getCitySpecialityCount2Produce(City city);
bool isHaveCitySpeciality2Produce(City city, Id good);
void setNewSpeciality2City(City city, Id good);
void removeCitySpeciality2Produce(City city, Id good);

std::vector<Speciality> getCitySpeciality2StopProduce(City city);
bool isHaveCitySpeciality2StopProduce(City city, Id good);
void setNewStopSpeciality2City(City city, Id good);

std::vector<Speciality> getCitySpeciality2Business(City city);
void setNewSpeciality2Business(City city, Id good);
void clearSpeciality2Business(City city);
