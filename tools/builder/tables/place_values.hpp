// The twenty values of a place, and what follows from them at the start of a game.
#pragma once
#include <array>

#include "builder/tables/tables.hpp"

namespace builder {

struct PlaceValue {
  char mark;  // the letter that raises it in a place's line
  const char* column;
};
constexpr std::array<PlaceValue, 12> kCultureValues = {{{'N', "NongGeng"},
                                                        {'X', "XuMu"},
                                                        {'G', "GongYi"},
                                                        {'J', "JunShi"},
                                                        {'W', "WuQi"},
                                                        {'Y', "YiShu"},
                                                        {'B', "JianZhu"},
                                                        {'S', "XueShu"},
                                                        {'Z', "ZongJiao"},
                                                        {'K', "KaiHua"},
                                                        {'H', "HangHai"},
                                                        {'M', "YiXue"}}};
constexpr std::array<PlaceValue, 8> kGovernmentValues = {{{'m', "MinZhong"},
                                                          {'n', "NongYe"},
                                                          {'g', "GongYe"},
                                                          {'c', "ShangYe"},
                                                          {'d', "ChengFang"},
                                                          {'a', "ZhiAn"},
                                                          {'l', "MinSheng"},
                                                          {'s', "ShengYu"}}};

// A number between the two that depends on nothing but the place's name and the purpose.
double drawFor(const Value& city, const std::string& purpose, double low, double high);

struct Makings {
  double culture, government;   // before all else
  const Value& regionPercents;  // of the culture values, in their order
  std::string marks;            // each letter a step up; after a "-" down, until a "+"
};
void setValues(Value& city, const Makings&, const Value& dials);

// The production value that each of its goods gets in a round with no officer present.
double outputOf(const Value& city, size_t goodsMade, double levelFactor);
// What lies in the chest of a city.
double treasuryOf(const Value& city, int level);

}  // namespace builder
