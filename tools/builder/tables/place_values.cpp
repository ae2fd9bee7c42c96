/*
 * Works out a place's numbers from its name, its marks and the dials. setValues() writes the
 * culture and government values into the row; outputOf() and treasuryOf() read some of them back,
 * together with the people, so they must be called after it. Nothing is kept between calls: the
 * variation comes from a checksum, so the same names and dials give the same numbers again.
 */
#include "builder/tables/place_values.hpp"

#include <zlib.h>

#include "store/looks.hpp"

namespace builder {
namespace {

constexpr double kLeastValue = 8, kMostValue = 999;

// A sign holds until the next one: "NN-G+X" gives 2 for N, -1 for G and 1 for X.
std::map<char, int> stepsOf(const Value& city, const std::string& marks) {
  std::map<char, int> steps;
  int sign = 1;
  for (char mark : marks) {
    const bool known = std::ranges::count(kCultureValues, mark, &PlaceValue::mark) ||
                       std::ranges::count(kGovernmentValues, mark, &PlaceValue::mark);
    if (known) steps[mark] += sign;
    else if (mark == '+' || mark == '-') sign = mark == '+' ? 1 : -1;
    else city.fail(fmt::format("no value has the mark '{}'", mark));
  }
  return steps;
}

double weighted(const Value& city, std::initializer_list<std::pair<const char*, double>> weights) {
  double sum = 0;
  for (const auto& [column, weight] : weights) sum += weight * city[column].number();
  return sum;
}

}  // namespace

// The checksum divided by 2^32 is a share from 0 up to, but not including, 1. Renaming a place or
// a purpose therefore changes the number.
double drawFor(const Value& city, const std::string& purpose, double low, double high) {
  const std::string seed = city["Name"].text() + "·" + purpose;
  const double share = double(crc32(0, reinterpret_cast<const Bytef*>(seed.data()), uInt(seed.size()))) / 0x1p32;
  return low + (high - low) * share;
}

void setValues(Value& city, const Makings& makings, const Value& dials) {
  std::map<char, int> steps = stepsOf(city, makings.marks);
  const auto set = [&](const PlaceValue& value, double usual, double step) {
    const Value& shift = dials.at("shifts")[value.column];
    const double own =
        usual * drawFor(city, value.column, .88, 1.12) * shift["times"].number(1) + shift["plus"].number();
    // The steps are added after the draw and are not scaled by it: a usual 100, drawn at 1.05,
    // with two steps of 30 gives 165.
    city.edit(value.column) = std::clamp(std::round(own + steps[value.mark] * step), kLeastValue, kMostValue);
  };
  for (size_t i = 0; i < kCultureValues.size(); i++)
    set(kCultureValues[i], makings.culture * makings.regionPercents.at(i).number() / 100,
        dials.at("cultureMark").number());
  for (const PlaceValue& value : kGovernmentValues) set(value, makings.government, dials.at("governmentMark").number());
}

double outputOf(const Value& city, size_t goodsMade, double levelFactor) {
  const double people = city["People"].number();
  const double skill =
      weighted(city, {{"GongYe", 1}, {"GongYi", 1}, {"YiShu", .5}, {"XueShu", .5}, {"ShangYe", .5}, {"ShengYu", 1}});
  // The added 1 keeps the divisor above zero where nothing is made. With a tax of 20 and 3 goods
  // each good gets .8 / 4 = .2 of the whole, before the level counts.
  const double share = (1 - city["Tax"].number() / 100) / double(goodsMade + 1) * levelFactor;
  // Works and mines gain evenly with their people, but only up to 20000; elsewhere output goes on
  // growing with the people.
  if (isMatchCityLook(Id(city["LookID"].text()), Look::worksOrMine))
    return (skill + 1) * .02 * std::min(people, 20000.) * share;
  return (skill + city["ZhiAn"].number() / 4) * std::sqrt(1 + .125 * people) * std::cbrt(1 + .065 * people) * .01 *
         share;
}

double treasuryOf(const Value& city, int level) {
  const double wealth = weighted(city, {{"GongYi", .002},
                                        {"YiShu", .001},
                                        {"KaiHua", .001},
                                        {"HangHai", .002},
                                        {"XueShu", .002},
                                        {"GongYe", .0003},
                                        {"ShangYe", .0005},
                                        {"ShengYu", .0006}});
  return std::floor(city["People"].number() * std::sqrt(level) * (1 + wealth + .01 * level));
}

}  // namespace builder
