#include "realm/technology/to_come.hpp"

double addTechnology(City, Id, double) { return 0; }
