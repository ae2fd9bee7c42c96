/*
 * Puts what is known of a city into tables: its present state, its past years, its people and
 * land, and what the next level asks of it. The helpers in the unnamed namespace turn a City into
 * groups of facts, columns or rows, and the open functions at the end bundle these into tabs and
 * pass them to openTable. What the tabs get for their contents are closures that hold the city,
 * not finished figures, so the numbers are read when the table calls for them.
 */
#include "base/text.hpp"
#include "realm/affairs/works/labour.hpp"
#include "realm/world/city/households.hpp"
#include "realm/world/city/indices.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/goods/stocks.hpp"
#include "screens/city/city_tables.hpp"
#include "screens/city/figures.hpp"
#include "screens/lists/goods.hpp"
#include "stage/theme.hpp"
#include "store/story.hpp"
#include "toolkit/tables/cells.hpp"

namespace theme = stage::theme;

namespace {

// Keeps only the text of each valueCell and wraps it in a fresh TableCell, so a colour or sort key
// of the original does not come along.
FactGroup valueFacts(std::string heading, City city, std::span<const CityValueName> values) {
  FactGroup group{std::move(heading)};
  for (const CityValueName& one : values)
    group.facts.emplace_back(one.label, TableCell{valueCell(city, one.value).text});
  return group;
}

// Strings three sources together in a fixed order: the general facts written out here, one group
// for each head of getCityFigures, and last the two groups of named values.
std::vector<FactGroup> allFacts(City city) {
  std::vector<FactGroup> groups{{"概况",
                                 {{"势力", factionCell(city.influence())},
                                  {"太守", heroCell(city.Leader())},
                                  {"所在", getFullAreaName(city)},
                                  {"类型", getCityLook(city) + " · " + getLevelName(city)},
                                  {"规模", countCell(getCitySize(city))},
                                  {"武备", countCell(getCityFighting(city))},
                                  {"经济", countCell(getCityEconomy(city))},
                                  {"文化", countCell(getCityCulture(city))}},
                                 city->Introduction}};
  for (const auto& [head, details] : getCityFigures()) {
    // The head figure serves twice, as the heading of its group and as the first fact in it. The
    // reference points into groups, so nothing may be appended to groups until the details below
    // are in.
    FactGroup& group = groups.emplace_back(FactGroup{head.label, {{head.label, head.read(city)}}});
    for (const CityFigure& figure : details) group.facts.emplace_back(figure.label, figure.read(city));
  }
  groups.push_back(valueFacts("治理", city, getGovernanceNames()));
  groups.push_back(valueFacts("文教", city, getCultureNames()));
  return groups;
}

// The city is captured by value, so the closure still has it after the caller has returned.
FactsTab factsTab(City city) {
  return {"现状", [city] { return allFacts(city); }};
}

TableOf<CityYear> yearTable(City city) {
  // Each column is a label with a pointer to a member of CityYear, so one more figure needs only
  // one more pair here.
  constexpr std::pair<const char*, double CityYear::*> figures[] = {
      {"辖区人口", &CityYear::p}, {"每样产值", &CityYear::pv}, {"年税", &CityYear::tv},    {"收成", &CityYear::fv},
      {"粮赋", &CityYear::fv2},   {"商贸得利", &CityYear::fu}, {"朝廷投入", &CityYear::bm}};
  const auto latestFirst = [city] {
    std::vector<CityYear> years;
    // Each year goes in at the front, which turns the order of getCityData round: years that
    // arrive as 1, 2, 3 are shown as 3, 2, 1.
    for (const auto& [number, year] : getCityData(city)) years.insert(years.begin(), year);
    return years;
  };
  TableOf<CityYear> table{
      .label = "历年",
      .rows = latestFirst,
      .columns = {nameColumn<CityYear>("年份", 190, &CityYear::y),
                  wordColumn<CityYear>("势力", 150, [](const CityYear& year) { return wordCell(year.ina); }),
                  wordColumn<CityYear>("太守", 160, [](const CityYear& year) { return wordCell(year.ln); })},
      .counted = "年"};
  // The closure keeps its own copy of the member pointer in figure, because the columns are still
  // read after the local array figures is gone.
  for (const auto& [label, member] : figures)
    table.columns.push_back(figureColumn<CityYear>(
        label, 180, [figure = member](const CityYear& year) { return countCell(year.*figure); }));
  return table;
}

// The hands that the city has for great works, and those of its faction's works that it had a part in.
FactGroup labourFacts(City city) {
  // The names are joined first so that an empty result can be told apart: without works the group
  // gets no closing line, instead of a label with nothing after it.
  const std::string works = join(getName2BuildingEvent(city), "、");
  return {"民夫",
          {{"可征", countCell(getPeople2BuildingEvent(city))},
           {"援邻", countCell(getPeople2BuildingAction(city))},
           {"在途", countCell(getMovePeople2BuildingEvent(city))},
           {"在役", countCell(getNowPeople2BuildingEvent(city))}},
          works.empty() ? "" : "本地承役的工程：" + works};
}

// One condition for the next level, with the amount asked and the amount there is. Only a demand
// for goods sets good; an empty id marks the others, and openCityLevel tests it before it looks
// for a picture or offers the search.
struct Demand {
  std::string name;
  double asked = 0, held = 0;
  Id good = {};
};

// An empty result means that the next level lists no need for this city's LookID, which
// openCityLevel shows as a city that cannot rise further. Population, governance and walls are
// given for any city, boom and goods only where isCity2Player holds.
std::vector<Demand> demandsOf(City city) {
  const LevelNeed* need = city.story().reference.city_level[getNextLevelID(city)].Need.find(city->LookID);
  if (!need) return {};
  std::vector<Demand> demands{{"人口", need->people, city->People},
                              {"治理总和", need->zhili, city.DealValue()},
                              {"城防", need->chengfang, city->ChengFang}};
  if (!isCity2Player(city)) return demands;
  demands.push_back({"繁荣", need->boom, getBoom(city)});
  for (const auto& [good, missing] : getNeed(city)) {
    if (missing <= 0) continue;
    // The amount held is worked back from what is missing. With 100 in the table and 30 missing,
    // 100 are asked and 70 held. If 120 are missing, the larger number is taken as asked, so held
    // comes to 0 and not to -20.
    const double asked = std::max(missing, need->resource.count(good));
    demands.push_back({good.text(), asked, asked - missing, good});
  }
  return demands;
}

TableCell progressCell(const Demand& demand) {
  // A demand of 0 with 0 held counts as met here and so never reaches the division below. The key
  // of 1 sorts met demands above the unmet ones, whose share is less than 1.
  if (demand.held >= demand.asked)
    return {.text = "已足", .key = 1., .colour = theme::friendly, .sign = "yes", .share = 1};
  const double share = demand.held / demand.asked;
  // Rounded up, so that a lack of less than one is not shown as 0. With 200 asked and 150.5 held,
  // the text says 50 and the share is 0.7525.
  return {.text = "尚缺 " + figureText(std::ceil(demand.asked - demand.held)),
          .key = share,
          .colour = theme::warning,
          .share = share};
}

}  // namespace

void openCityDetails(City city) { openTable({.title = city.Name(), .tabs = {factsTab(city)}}); }

void openCityData(City city) { openTable({.title = city.Name(), .tabs = {factsTab(city), yearTable(city)}}); }

void openCityCivilization(City city) {
  // The reference to extra is taken inside the closure, so it is fetched anew on each call and
  // none is kept between calls.
  const auto groups = [city]() -> std::vector<FactGroup> {
    const CityExtra& extra = city->extra;
    FactGroup culture = valueFacts("文教", city, getCultureNames());
    culture.columns = 6;  // in two rows, so that nothing has to be scrolled
    return {{"百姓",
             {{"人口", countCell(city->People)},
              {"农民", countCell(getCityFarmer(city))},
              {"工匠", countCell(getCityWorker(city))},
              {"商人", countCell(getCityBusinessMan(city))},
              {"编户", countCell(city.household())},
              {"大户", countCell(extra.household_big)},
              {"佃户", countCell(extra.household_farm)},
              {"官员私属", countCell(getHouseHold2Offical(city))}}},
            {"田土",
             {{"土地", countCell(city->Area)},
              {"公田", countCell(getOfficalField(city))},
              {"私田", countCell(extra.private_fields)},
              {"租田", countCell(extra.hire_fields)},
              {"雇耕", countCell(extra.employ_fields)},
              {"田价", getFieldPrice(city)},
              {"地力", double{extra.earth}},
              {"一年", fmt::format("{}熟", getCityRipe(city))}}},
            labourFacts(city),
            culture};
  };
  openTable({.title = "民情", .tabs = {FactsTab{"", groups}}, .note = city.Name()});
}

void openCityLevel(City city) {
  // The closure name below refers to this story and does not copy it, so the StoryInfo must live
  // as long as the table does.
  const StoryInfo& story = city.story();
  const auto name = [&story](const Demand& demand) {
    return TableCell{.text = demand.name, .picture = demand.good ? getSpeciality(story, demand.good)->IconPath : ""};
  };
  const auto stock = [city](const Demand& demand) { return countCell(getCitySpecialityCount2Name(city, demand.good)); };
  // The search takes the first of the chosen rows only. Its allows test shuts out demands without
  // a good, such as population, for which there is no id to look up.
  const TableOf<Demand> table{
      .rows = [city] { return demandsOf(city); },
      .columns = {nameColumn<Demand>("条件", 240, name), figureColumn<Demand>("所需", 160, &Demand::asked),
                  figureColumn<Demand>("已有", 160, [](const Demand& demand) { return countCell(demand.held); }),
                  figureColumn<Demand>("库存", 160, stock), wordColumn<Demand>("进度", 280, progressCell)},
      .empty = "此地不能再升级",
      .actions = {{.label = "何处有",
                   .run = [city](const auto& rows) { openSpecialityDetails(city, rows.front().good); },
                   .sign = "search",
                   .allows = [](const Demand& demand) { return bool(demand.good); }}}};
  // The name of the next level is looked up only when demandsOf finds something to ask. Otherwise
  // next stays empty, and the note ends after the present level, without the arrow and the word on
  // the quarterly check.
  const std::string next = demandsOf(city).empty() ? "" : story.reference.city_level[getNextLevelID(city)].Name;
  openTable({.title = "升级",
             .tabs = {table},
             .note = city.Name() + "　" + getLevelName(city) + (next.empty() ? "" : " → " + next + "　每季核验"),
             .narrow = true,
             .rowHeight = roomyRow});
}
