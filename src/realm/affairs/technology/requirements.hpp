#pragma once
#include "store/records.hpp"

// What a technology asks for and what it hands out: the column Rule of its row.

struct TechnologyRule : Extra {
  struct Need {
    Id good;
    double min = 0;
    std::string unit, form;  // of the words in which its lack is told
    static void fields(Fields& f);
  };
  struct Standing {  // of the city itself
    double HangHai = 0, level = 0;
    static void fields(Fields& f);
  };
  std::vector<Need> require;
  Standing city;
  Stock consume;  // mostly the same as what it requires
  std::vector<Id> produces, army, boat;
  Stock stock;
  static void fields(Fields& f);
};
TechnologyRule getTechnologyRule(const StoryInfo& story, Id technology);

// The first thing that the city or its faction's goods lack, in words for the player; "" when they lack nothing.
std::string checkResource2TechnologyCondition(City city, Id technology, const Stock& factionGoods);
// What learning it takes of these goods: never more than there is.
Stock getTechnologyConsumption(const StoryInfo& story, Id technology, const Stock& factionGoods);
// What the city could learn now.
std::vector<Id> getOpenTechnologies(City city, const Stock& factionGoods);
