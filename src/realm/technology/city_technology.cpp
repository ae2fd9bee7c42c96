#include "realm/technology/city_technology.hpp"

#include "base/lists.hpp"
#include "store/story.hpp"

bool isHaveTechnology(City city, Id technology) { return technology && contains(city->TechnologyID, technology); }
