#pragma once
// Decrees and edicts in the emperor's name. The audience has tested the ruler's standing before it opens one.
#include <functional>

#include "realm/throne/decrees/sitting.hpp"

// Runs once, when the decree has been applied, with the lord who may not be dealt with again in this audience, if any.
using DecreeIssued = std::function<void(Id lordDealtWith)>;

void openDecree(DecreeKind kind, DecreeSitting sitting, DecreeIssued issued);
