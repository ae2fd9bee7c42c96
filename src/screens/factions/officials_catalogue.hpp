#pragma once
// The make-up of a faction's officials: by stage of life, by culture, by birthplace.
#include "store/records.hpp"

void openInfluenceHeroCatalogue(Influence faction);
