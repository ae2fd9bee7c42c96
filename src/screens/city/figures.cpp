/*
 * Turns a city's state into table cells: a text to show, in most cells the number behind it, and a
 * colour where the figure is good or bad news. getCityFigures binds these readers to names and
 * labels in one table of four groups; a window walks the groups and calls each reader with its
 * city. The table holds functions, not results, so a figure is worked out anew at each read. The
 * cells from valueCell onward can also be used by themselves, and two of them are entries of the
 * table as well.
 */
#include "screens/city/figures.hpp"

#include "base/number_text.hpp"
#include "realm/affairs/governing/city_events.hpp"
#include "realm/affairs/governing/conscription.hpp"
#include "realm/affairs/governing/growth.hpp"
#include "realm/affairs/treasury/income.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/granary.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/production.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/goods/prices.hpp"
#include "realm/world/goods/stocks.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"

namespace theme = stage::theme;

namespace {

// The text is rounded but the cell keeps the exact value beside it: 10.2 and 10.4 both read as 10
// and still compare as different.
TableCell amount(double value, const char* unit = "") { return {doNumber(roundHalfUp(value), unit), value}; }
TableCell count(const std::vector<Hero>& heroes) { return amount(double(heroes.size()), "人"); }

// Conscripts leave the people.
double changeOfPeople(City city) { return getSeasonsGrowth(city) - getSeasonsConscripts(city); }

// The change is births and the like less conscripts, so a growing city can still show a loss. The
// plus is set from 1 upward, and a loss takes the foe's colour.
TableCell growth(City city) {
  const double people = changeOfPeople(city);
  return {(people >= 1 ? "+" : "") + amount(people).text, people, people < 0 ? theme::foe : 0};
}

// One season's change times four, not compounded: 50 more among 10000 people is 50 / 10000 * 4 *
// 100, "2.00%". The divisor is at least 1, so a city without people does not divide by zero.
TableCell yearlyGrowth(City city) {
  constexpr double seasons = 4;
  const double percent = changeOfPeople(city) / std::max<double>(1, city->People) * seasons * 100;
  return {fixedText(percent, 2) + "%", percent, percent < 0 ? theme::foe : 0};
}

TableCell soil(City city) { return {fmt::format("{}·{}熟", fixedText(city->extra.earth, 2), getCityRipe(city))}; }

// The sign of the event's value chooses the colour: below zero is a warning, above zero is
// friendly. At zero the city is at peace and the event's words are not asked for.
TableCell event(City city) {
  const int meaning = getCityEventValue(city);
  if (meaning == 0) return {"平安"};
  return {getCityEvent(city), {}, meaning < 0 ? theme::warning : theme::friendly};
}

TableCell armies(City city) { return amount(double(getCityArmy2Battle(city).size()), "支"); }

TableCell foodCapacityDays(City city) {
  const double days = getCityFoodCapacityDays(city);
  return {spanText(days), days};
}

// A city that belongs to an influence shows that influence's price; its own FoodPrice counts only
// while it has none.
TableCell foodPrice(City city) {
  return amount(city.influence() ? double{city.influence()->FoodPrice} : double{city->FoodPrice});
}

}  // namespace

// Never below zero: with an Area of 1000 and 1200 NormalSoldier the result is 0, not -200.
double getFreeLand(City city) { return std::max<double>(0, city->Area - city->NormalSoldier); }

// Built at the first call and shared from then on. The readers capture nothing, which lets them be
// plain function pointers; a lambda with a capture would not fit the field. The order here is the
// order on the screen, and the overview page has room for six details under a head.
const std::vector<CityFigureGroup>& getCityFigures() {
  static const std::vector<CityFigureGroup> groups{
      {{"people", "人口", [](City city) { return amount(city->People); }},
       {{"people_add", "季增", growth},
        {"people_fluctuation", "年增", yearlyGrowth},
        {"city_area", "田地", [](City city) { return amount(getFreeLand(city)); }},
        {"offical", "官员", officialsCell},
        {"simple", "在野", [](City city) { return count(getCityHero2Simple(city)); }},
        {"city_boom", "繁荣", [](City city) { return amount(getBoom(city)); }}}},
      {{"armycount", "驻军", [](City city) { return amount(city->ArmyCount); }},
       {{"armies", "部队", armies},
        {"normalsoldier", "兵役", [](City city) { return amount(city->NormalSoldier); }},
        {"persoldier", "新兵", [](City city) { return amount(getSeasonsConscripts(city)); }},
        {"hurtsoldier", "伤兵", [](City city) { return amount(city->HurtSoldier); }},
        {"prisoner", "俘虏", [](City city) { return count(getCityHero2Prisoner(city)); }},
        {"event", "时事", event}}},
      {{"city_food", "存粮", [](City city) { return amount(city->extra.food); }},
       {{"city_food_days", "可支", foodDaysCell},
        {"food_capacity", "军仓", [](City city) { return amount(getCityFoodCapacity(city)); }},
        {"food_capacity_days", "折合", foodCapacityDays},
        {"perfood", "粮赋", [](City city) { return amount(getCityPerFood2(city)); }},
        {"foodprice", "粮价", foodPrice},
        {"earth_quality", "地力", soil}}},
      {{"city_money", "府库", [](City city) { return amount(city->extra.money); }},
       {{"tax", "税率", [](City city) { return TableCell{numberText(city->Tax) + "%"}; }},
        {"pertax", "税入", [](City city) { return amount(getExpectedTax(city)); }},
        {"city_produce", "每样产值", [](City city) { return amount(getCityProduceValue(city)); }},
        {"city_speciality_value", "特产", [](City city) { return amount(getCitySpeciality2BuyValue(city)); }},
        {"city_store_value", "市存", [](City city) { return amount(getCityStoreValue(city)); }},
        {"debit", "借欠", [](City city) { return amount(city->extra.debit_coin - city->extra.credit_coin); }}}}};
  return groups;
}

// The gauge's share comes from the exact value, not the rounded text; at half of Property::high it
// is 0.5.
TableCell valueCell(City city, CityValue value) {
  const double now = (*city).*value;
  return {.text = numberText(roundHalfUp(now)), .key = now, .share = now / Property::high};
}

// An official is free while isAction is zero or less. The cell's number is the count of all
// officials, so of 14 with 3 free it is 14.
TableCell officialsCell(City city) {
  const std::vector<Hero> officials = getCityHero2Offical(city);
  const auto free = std::ranges::count_if(officials, [](Hero hero) { return hero->isAction <= 0; });
  return {fmt::format("{} / {}", free, stage::coloured(std::to_string(officials.size()), theme::friendly)),
          double(officials.size())};
}

TableCell foodDaysCell(City city) {
  const double days = getCityFoodDays(city);
  return {spanText(days), days, isShortOfGrain(city) ? theme::warning : 0};
}

// The order of the tests matters. Above 400 days the store alone decides; below that, the harvest
// does: 30 days are normal if isShortOfGrain is false, and critical if it is true. Famine needs
// both a shortage and no days left. Exactly 600 days falls to the second word.
TableCell foodStateCell(City city) {
  const double days = getCityFoodDays(city);
  if (days > 600) return {"丰足", days, theme::friendly, "good"};
  if (days > 400) return {"富足", days, theme::friendly, "good"};
  if (!isShortOfGrain(city)) return {"正常", days};  // it lasts until the harvest
  if (days > 0) return {"濒危", days, theme::warning, "warning"};
  return {"饥荒", days, theme::foe, "warning"};
}
