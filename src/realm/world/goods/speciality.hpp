#pragma once
#include <string>
#include <vector>

#include "store/rows/reference.hpp"

// A kind of good, named everywhere by its name. Over an unknown name it is false and reads as an empty row.
class Speciality {
 public:
  Speciality();
  explicit Speciality(const SpecialityRow& row) : row(&row) {}
  explicit operator bool() const { return static_cast<bool>(row->Name); }
  const SpecialityRow* operator->() const { return row; }

 private:
  const SpecialityRow* row;
};

Speciality getSpeciality(const StoryInfo& story, Id name);
// Those of the names that are goods, in their order.
std::vector<Speciality> getSpecialities(const StoryInfo& story, const std::vector<Id>& names);

const std::string& getStyleName(const StoryInfo& story, Speciality good);
// Whether people eat it.
bool isFood(Speciality good);
// Whether a caravan that comes home with it brings food for its faction rather than goods for the market.
bool isBusinessFood(Id name);
// Whether some kind of troops is armed with it.
bool isArmyResource(const StoryInfo& story, Id name);
// Whether caravans carry it: neither ore, arms, materials nor talent.
bool isMerchandise(const StoryInfo& story, Speciality good);
// What one unit is made from: nothing in a game whose rules ask for no resources.
const Stock& getSpecialityResource(const StoryInfo& story, Speciality good);

// The units that a production value yields: whole ones, or to two decimals for display.
double getSpecialityAdd(Speciality good, double value, double factor = 1);
double getSpecialityAdd2(Speciality good, double value, double factor = 1);
// The food that so many units are worth.
double getSpeciality2Food(Speciality good, double units);
