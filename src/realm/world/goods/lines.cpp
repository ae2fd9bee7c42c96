#include "realm/world/goods/lines.hpp"

#include "base/lists.hpp"
#include "realm/world/goods/speciality.hpp"

std::vector<Speciality> getCitySpeciality2Produce(City city) {
  return getSpecialities(city.story(), city->extra.city_speciality);
}

double getCitySpecialityCount2Produce(City city) { return static_cast<double>(city->extra.city_speciality.size()); }

bool isHaveCitySpeciality2Produce(City city, Id good) { return contains(city->extra.city_speciality, good); }

void setNewSpeciality2City(City city, Id good) { city.edit().extra.city_speciality.push_back(good); }

void removeCitySpeciality2Produce(City city, Id good) { removeFirst(city.edit().extra.city_speciality, good); }

std::vector<Speciality> getCitySpeciality2StopProduce(City city) {
  return getSpecialities(city.story(), city->extra.stop_city_speciality);
}

bool isHaveCitySpeciality2StopProduce(City city, Id good) { return contains(city->extra.stop_city_speciality, good); }

void setNewStopSpeciality2City(City city, Id good) { city.edit().extra.stop_city_speciality.push_back(good); }

std::vector<Speciality> getCitySpeciality2Business(City city) {
  return getSpecialities(city.story(), city->extra.business_speciality);
}

void setNewSpeciality2Business(City city, Id good) { addOnce(city.edit().extra.business_speciality, good); }

void clearSpeciality2Business(City city) { city.edit().extra.business_speciality.clear(); }
