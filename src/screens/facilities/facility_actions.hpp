#pragma once
// What only one kind of facility can do.
#include "screens/city/commands.hpp"

namespace facilityAction {
CityCommand release();
CityCommand introduction();
CityCommand strengthProduce();
CityCommand reconstruction();
CityCommand divination();
CityCommand shipbuilding();
CityCommand pontoonUpkeep();
CityCommand bridgehead();
}  // namespace facilityAction
