#pragma once
#include "store/records.hpp"

// What speaks against a prisoner: a running case of corruption; else land, servants or too much money; or nothing.
enum class Evidence { proven, wealthy, clean };
// How much money is too much, each who judges him sees differently.
Evidence getEvidence(Hero prisoner, bool hasTooMuchMoney);
