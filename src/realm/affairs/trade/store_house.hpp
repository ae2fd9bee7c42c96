#pragma once
#include "store/records.hpp"

// A store house evens out goods among the neighbouring main cities of its faction, once a month.

// Their own stocks of the styles that it is told to share.
void refreshAllocateStore(City storeHouse);
// After the census: the market surplus of all its neighbours.
void refreshStore2(City storeHouse);
