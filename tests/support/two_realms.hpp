#pragma once
#include <gtest/gtest.h>

#include "support/small_realm.hpp"

// The player's faction and the computer's, in a region of two harvests a year. The capital of its sub-region PX is the
// city C1, should a test make one.
class TwoRealms : public testing::Test, public SmallRealm {
 public:
  TwoRealms() {
    story.reference.area.add({.ID = "AX"_id, .Area = "中原", .Ripe = "2"});
    story.reference.area2.add({.ID = "PX"_id, .Name = "颍川", .Capital = "C1"_id, .AreaID = "AX"_id});
  }

  // A city in that sub-region.
  City place(std::string_view id, Influence lord, std::string_view columns = "") {
    const City made = city(id, lord, columns);
    made.AreaID("PX"_id);
    return made;
  }

  // Defines a good, or gives a shipped one new figures.
  Id good(std::string_view name, Id style, double capacity, double sell, double buy = 0) {
    const SpecialityRow row{
        .ID = Id(name), .Name = Id(name), .StyleID = style, .Capacity = capacity, .Sell = sell, .Buy = buy};
    if (SpecialityRow* known = story.reference.city_speciality.edit(row.Name)) *known = row;
    else story.reference.city_speciality.add(row);
    return row.Name;
  }

  static void setValues(City city, double governance, double culture) {
    for (CityValue value : governanceValues) city.edit().*value = governance;
    for (CityValue value : cultureValues) city.edit().*value = culture;
  }

  const Influence han = player("HAN", R"({"Famous": 300})");
  const Influence chu = faction("CHU", R"({"Famous": 300})");
};
