#pragma once
#include "realm/affairs/battle/blow.hpp"

// The leader of those who strike shoots at one healthy officer among the targets that the blow has hit.
void snipeAtOfficer(const Blow& blow);
