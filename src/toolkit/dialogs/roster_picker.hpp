#pragma once
#include "toolkit/dialogs/officer_picker.hpp"

// pickOfficers for lists of hundreds: it can also show only the chosen or only the others, and drop the whole choice.
void pickFromRoster(OfficerChoice choice, std::function<void(const std::vector<Hero>&)> confirmed);
