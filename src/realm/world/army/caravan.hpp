#pragma once
#include "store/records.hpp"

// What a caravan keeps for its trade. For any other army the values read 0 and the setters do nothing.

enum class BusinessMode { single, cycle, returnTrip };
BusinessMode getBusinessMode(Army army);
void setBusinessMode(Army army, BusinessMode mode);

// Whether it travels as a timed process instead of walking the map.
bool getBusinessQuickMode(Army army);
void setBusinessQuickMode(Army army, bool isQuick);

// This year's profit.
double getBusinessFund(Army army);
void addBusinessFund(Army army, double amount);
void resetBusinessFund(Army army);

// The men that it is to take along; the setter replaces the number.
double getBusinessArmyCount(Army army);
void addBusinessArmyCount(Army army, double men);

// What its goods cost, and what they fetch in the market of a city.
double getBusinessPrice2Buy(Army army);
double getBusinessPrice2Sell(Army army, City city);

// Whether, having arrived there, it has another trip to make.
bool hasAnotherTrip(Army army, City city);
