/*
 * Sets up the fields by which a city is edited by hand, from its population to its stock of goods.
 * Inputs, fillValues, fillGoods and moveTo change the draft's copy, or newTroopKind_ for an added
 * troop kind, and the live city changes when the writes run. Fields are shown, written and told in
 * the order in which the constructor adds them. Where setting a column is not enough, the write
 * goes through a helper, as relocate does for the map and replaceBoom for the boom.
 */
#include "realm/game/editing/city_draft.hpp"

#include <algorithm>

#include "base/id_list.hpp"
#include "base/lists.hpp"
#include "realm/affairs/actions/new_place.hpp"
#include "realm/affairs/map/fog.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/troop_kinds.hpp"
#include "realm/world/city/value_names.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/ways/grid.hpp"
#include "store/story.hpp"

namespace {

// Upper bounds handed to the inputs; mostOfAGood is also the amount to which fillGoods raises a
// stock.
constexpr double mostPeople = 2500000, mostSoldiers = 300000, mostLand = 5000000, highestTax = 80;
constexpr double mostBoom = 99999, mostWealth = 9999999, mostOfAGood = 99999;
constexpr std::size_t longestName = 5, longestIntroduction = 200;
constexpr double farthestMove = 1000;

auto tellSetting(const std::string& what) {
  return [what](const std::string& now) { return "成功修改城市" + what + "为“" + now + "”。"; };
}

std::vector<EditChoice> levelsOf(City city) {
  constexpr double framesOfACapital = 10;
  std::vector<EditChoice> levels{{"一级", "L3"_id}, {"二级", "L4"_id}, {"三级", "L5"_id}, {"四级", "L6"_id},
                                 {"五级", "L7"_id}, {"六级", "L8"_id}, {"七级", "L9"_id}};
  // MaxFrame is text and is parsed first. A look with 10 frames or more offers the capital as an
  // eighth level; one with 9 stops at the seventh.
  if (parseNumber(city.story().reference.city_look[city->LookID].MaxFrame) >= framesOfACapital)
    levels.push_back({"都城", cityLevel::capital});
  return levels;
}

std::vector<EditChoice> eventsOf(const Reference& tables) {
  auto rows = tables.city_event.where([](const CityEventRow& row) { return row.ID != cityEvent::none; });
  // Compares the frames as numbers, so that 10 follows 9; rows with equal frames keep the order of
  // the table.
  std::ranges::stable_sort(rows, {}, [](const CityEventRow* row) { return toInt(parseNumber(row->EventFrame)); });
  std::vector<EditChoice> events;
  for (const CityEventRow* row : rows) events.push_back({row->Event, row->ID});
  return events;
}

std::vector<EditChoice> troopKindsLackedBy(City city) {
  std::vector<EditChoice> kinds = everyRowOf(city.story().reference.army_style, &ArmyStyleRow::Style);
  std::erase_if(kinds, [city](const EditChoice& kind) { return isHaveArmyStyle(city, kind.id); });
  std::ranges::sort(kinds, {}, [](const EditChoice& kind) { return kind.id.text(); });
  // Put in after sorting so that it stays at the top. Its empty Id makes the field count as
  // unchanged, which is how a choice is taken back.
  kinds.insert(kinds.begin(), EditChoice{.name = "不选"});
  return kinds;
}

// Those that `after` holds first, then those that it has lost.
std::vector<Id> changedGoods(City before, City after) {
  std::vector<Id> goods = getCitySpeciality(after).names();
  for (Id good : getCitySpeciality(before).names()) addOnce(goods, good);
  // With A 5 and B 3 before, and A 5 and C 2 after, the joined list is A, C, B; A drops out as
  // unchanged and C, B remain.
  return filtered(goods, [&](Id good) {
    return getCitySpecialityCount2Name(before, good) != getCitySpecialityCount2Name(after, good);
  });
}

// A count of 0 or less removes the entry, so that no empty stocks are left behind in the city.
void setStock(City city, Id good, double count) {
  Stock& stock = city.edit().goods.speciality;
  if (count > 0) stock[good] = count;
  else stock.erase(good);
}

void relocate(City city, MapPoint point) {
  city.edit().PositionX = toInt(point.x);
  city.edit().PositionY = toInt(point.y);
  refreshMatrix(city.story());  // routes and the places of each tile were remembered for the old point
  // Must follow the new coordinates, as the call gets just the city and no point.
  if (isCity2Player(city)) clearMaskByCityItem(city);
}

}  // namespace

CityDraft::CityDraft(City city) : RecordDraft(city) {
  addSizes();
  addLevel();
  // The text is carried over without a line in the report, because addValue leaves out an empty
  // one.
  addText("intro", "简介", &CityRow::Introduction,
          {.title = "请输入简介", .longest = longestIntroduction, .severalLines = true},
          [](const std::string&) { return ""; });
  for (const CityValueName& value : getValueNames())
    addFigure(value.name, value.label, column(value.value), Property::high);
  // Written by hand because money lies inside extra, where a pointer to a member of the row, as
  // column takes it, cannot reach.
  const Number wealth{[](City one) -> double { return one->extra.money; },
                      [](City one, double money) { one.edit().extra.money = money; }};
  addFigure("city_money", "财富", wealth, mostWealth);
  addName();
  addSoil();
  addEvent();
  addTroopKind();
  addPosition();
  addGoods();
}

// The line tells the change to two decimals, while the field shows the pending value cut to a
// whole number. Going from 50.256 to 60 is told as 9.74, and 50.256 is shown as 50. The comparison
// uses the unrounded values, so a change too small to show still counts.
EditField& CityDraft::addFigure(const char* name, const char* label, Number number, double max, const char* unit) {
  EditField& figure = addNumber(name, label, number, 0, max, [label, unit](double change) {
    const std::string amount = numberText(roundTo(std::abs(change), 2));
    return std::string("成功修改城市") + label + riseOrFall(change) + "“" + amount + unit + "”。";
  });
  figure.text = [this, number, unit] { return numberText(std::trunc(number.get(copy))) + unit; };
  return figure;
}

void CityDraft::addSizes() {
  const auto addCount = [this](const char* name, const char* label, const Number& number, double max) {
    // Replaces the text from addFigure, so these counts are shown through doNumber instead of as
    // plain digits.
    addFigure(name, label, number, max).text = [this, number] { return doNumber(number.get(copy)); };
  };
  // People and ArmyCount are read from their columns but written through the setters of City, on
  // the draft and the live city alike.
  addCount("people", "人口", {column(&CityRow::People).get, &City::People}, mostPeople);
  addCount("normalsoldier", "兵役", column(&CityRow::NormalSoldier), mostSoldiers);
  addCount("armycount", "守军", {column(&CityRow::ArmyCount).get, &City::ArmyCount}, mostSoldiers);
  addCount("area", "面积", column(&CityRow::Area), mostLand);
  addFigure("tax", "税率", column(&CityRow::Tax), highestTax, "%");
  // The reset comes first so that setBoom does not start from the old boom. The same pair serves
  // the copy while editing and the live city on applying.
  const auto replaceBoom = [](City city, double boom) {
    resetBoom(city);
    setBoom(city, boom);
  };
  addFigure("boom", "繁荣度", {getBoom, replaceBoom}, mostBoom);
}

void CityDraft::addLevel() {
  EditField& level = addCode(
      "level", "等级", [](CityRow& row) -> Id& { return row.LevelID; },
      [this](Id id) { return story.reference.city_level[id].Name; }, {"选择规模", levelsOf(live)}, tellSetting("等级"));
  // Places that are not main cities still show their level, but asking for a new one gives this
  // refusal instead of the list.
  if (!live.isMatchCityLook(Look::mainCity))
    level.input = []() -> EditInput { return RefusedInput{"本城不支持编辑城市级别。"}; };
}

// Compared as it reads: a facility goes by the name of its look, whatever is typed.
void CityDraft::addName() {
  // An empty entry is ignored, so the name before it stays.
  const auto rename = [](City city, const std::string& typed) {
    if (!typed.empty()) city.edit().Name = typed;
  };
  EditField& name = addValue(
      "city_name", "名称", [](City city) { return city.Name(); }, rename,
      [](const std::string&, const std::string& now) { return tellSetting("名称")(now); });
  name.marker = EditMarker::preference;
  name.text = [this] { return copy.Name(); };
  name.input = [this, rename]() -> EditInput {
    // The handle bound here points to the draft's row, so typing leaves the live city alone.
    return TextInput{"请输入城市名称", copy.Name(), longestName, false, std::bind_front(rename, copy)};
  };
}

void CityDraft::addSoil() {
  // Counted in whole tenths so that no rounding error builds up: 5 to 20 gives sixteen choices
  // from 0.5 to 2.0.
  constexpr int poorest = 5, richest = 20;  // tenths
  std::vector<EditChoice> soils;
  for (int tenths = poorest; tenths <= richest; ++tenths)
    soils.push_back({.name = fixedText(tenths / 10., 1), .value = tenths / 10.});
  const auto set = [](City city, double soil) { city.edit().extra.earth = soil; };
  EditField& soil = addValue(
      "city_earth", "土质", [](City city) -> double { return city->extra.earth; }, set,
      [](double, double now) { return tellSetting("土质")(numberText(now)); });
  // The present soil need not be one of the choices; 1.13, for example, is shown as it is and
  // stays until another is picked.
  soil.text = [this] { return numberText(roundTo(copy->extra.earth, 3)); };
  soil.input = [this, soils, set]() -> EditInput {
    return ChoiceInput{"选择土质", soils, [this, set](const EditChoice& choice) { set(copy, choice.value); }};
  };
}

void CityDraft::addEvent() {
  // The list leaves out cityEvent::none, but the name is looked up in the whole table, so that a
  // city without an event can be shown too.
  addCode(
      "city_event", "事件", [](CityRow& row) -> Id& { return row.EventID; },
      [this](Id id) { return story.reference.city_event[id].Event; }, {"选择事件", eventsOf(story.reference)},
      tellSetting("事件"));
}

// The pending kind is kept in newTroopKind_ and not in the copy, since this field adds to what the
// city has instead of replacing a value. It therefore differs as soon as a kind is chosen.
void CityDraft::addTroopKind() {
  const auto name = [this] { return story.reference.army_style[newTroopKind_].Style; };
  add({.name = "city_armystyle",
       .label = "兵种",
       .text = name,
       .input = [this]() -> EditInput {
         // Worked out at each asking from the live city, so kinds that it has gained meanwhile are
         // no longer offered.
         return ChoiceInput{"选择兵种", troopKindsLackedBy(live),
                            [this](const EditChoice& choice) { newTroopKind_ = choice.id; }};
       },
       .differs = [this] { return bool(newTroopKind_); },
       .write =
           [this, name](ChangeLines& lines) {
             addArmyStyle(live, newTroopKind_);
             lines.push_back("成功增加城市兵种“" + name() + "”。");
           }});
}

void CityDraft::addPosition() {
  // One changed coordinate is enough. The field has no input of its own; moveTo puts the new point
  // into the copy.
  const auto isMoved = [this] { return copy->PositionX != live->PositionX || copy->PositionY != live->PositionY; };
  add({.name = "city_position",
       .label = "坐标",
       .marker = EditMarker::preference,
       .text = [isMoved] { return isMoved() ? "已选中坐标" : ""; },
       .differs = isMoved,
       .write =
           [this](ChangeLines& lines) {
             // Goes through relocate instead of setting the two columns, because the route data
             // must be renewed with them.
             relocate(live, copy.point());
             lines.push_back("成功修改城市坐标。");
           }});
}

void CityDraft::addGoods() {
  const auto write = [this](ChangeLines& lines) {
    // The list is a separate copy of the names, so setStock may add and erase entries in the live
    // city while the loop runs.
    for (Id good : changedGoods(live, copy)) {
      const double count = getCitySpecialityCount2Name(copy, good);
      // Must be taken before setStock, which overwrites the old count. A good that falls from 30
      // to none gives -30, is told as a loss of 30, and is then erased.
      const double change = count - getCitySpecialityCount2Name(live, good);
      lines.push_back("成功修改城市特产【" + good.text() + "】" + riseOrFall(change) + "“" +
                      doNumber(std::abs(change)) + "”。");
      setStock(live, good, count);
    }
  };
  add({.name = "goods",
       .label = "特产",
       .differs = [this] { return !changedGoods(live, copy).empty(); },
       .write = write});
}

// Raises the pending values alone; the city gets them when the draft is applied.
void CityDraft::fillValues() {
  for (const CityValueName& value : getValueNames()) copy.edit().*value.value = Property::high;
}

std::vector<Id> CityDraft::goodsOf(Id style) const {
  auto rows = story.reference.city_speciality.where([style](const SpecialityRow& row) { return row.StyleID == style; });
  // Ordered by ID as text, so an ID ending in 10 comes before the same one ending in 9. What is
  // returned are the names, as stocks are kept by name.
  std::ranges::stable_sort(rows, {}, [](const SpecialityRow* row) { return row->ID.text(); });
  std::vector<Id> goods;
  for (const SpecialityRow* row : rows) goods.push_back(row->Name);
  return goods;
}

// Gives a field that stands outside the draft's own table and has no write. It changes and
// compares one stock in the copy; the field "goods" carries the result over to the city.
EditField CityDraft::stockOf(Id good) {
  const auto pending = [this, good] { return getCitySpecialityCount2Name(copy, good); };
  return {.name = good.text(),
          .label = good.text(),
          .text = [pending] { return doNumber(pending()); },
          .input = [this, good, pending]() -> EditInput {
            return AmountInput{0, mostOfAGood, pending(), std::bind_front(setStock, copy, good)};
          },
          .differs = [this, good, pending] { return pending() != getCitySpecialityCount2Name(live, good); }};
}

void CityDraft::fillGoods(Id style) {
  // A stock already above the ceiling is kept: 500 becomes 99999, while 120000 stays.
  for (Id good : goodsOf(style)) setStock(copy, good, std::max(mostOfAGood, getCitySpecialityCount2Name(copy, good)));
}

std::string CityDraft::whyFixed() const {
  static const std::vector<Id> movable = splitIds("L20,L21,L22,L23,L24,L25,L26,L27,L28,L29,L30,L31");
  // Negative coordinates mean that the place is not on the map. Both this and the kind are read
  // from the live city, so pending edits do not alter the answer.
  const bool standsOnMap = live->PositionX >= 0 && live->PositionY >= 0;
  return standsOnMap && (isFoundedTown(live) || contains(movable, Id(live->LookID))) ? "" : "此据点不能移动坐标。";
}

std::string CityDraft::moveTo(MapPoint point) {
  if (std::string why = whyFixed(); !why.empty()) return why;
  // A negative point is passed over without a reason and leaves the copy as it was.
  if (point.x < 0 || point.y < 0) return "";
  // The distance runs from the live place, not from the last point chosen, so several moves in a
  // row cannot add up: 800 and then 800 more the same way is 1600 and is refused.
  const MapPoint there{std::trunc(point.x), std::trunc(point.y)}, here = live.point();
  const double away = distance(here, there);
  if (away > farthestMove) return "坐标距离太远。";
  // The point must lie left of the grid's right edge, on a tile open to movement, and in a block
  // with the same number as the present place. With 100 columns of width 20, x must stay below
  // 2000.
  const MoveGrid grid = moveGrid(story);
  const bool fits = there.x < grid.columns * grid.cellWidth && isMoveBlock(story, there) &&
                    getBlockNumber(story, there) == getBlockNumber(story, here);
  // At distance 0 the tests do not count, so the city's own point can be chosen again to take a
  // move back.
  if (away > 0 && !fits) return "坐标位置不能使用。";
  copy.edit().PositionX = toInt(there.x);
  copy.edit().PositionY = toInt(there.y);
  return "";
}
