#pragma once
#include "store/records.hpp"

// What speaks against a prisoner: a running case of corruption; else land, servants or too much money; or nothing.
enum class Evidence { proven, wealthy, clean };
// How much money is too much, each who judges him sees differently. An honest household shows ten taels, that of an
// embezzler some hundreds after a year, and a search finds more.
namespace tooMuchMoney {
inline constexpr double toHimself = 300, toAdvisers = 400, inASearch = 1500;
}
Evidence getEvidence(Hero prisoner, bool hasTooMuchMoney);
