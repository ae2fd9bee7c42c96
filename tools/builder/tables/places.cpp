/*
 * Turns the place lines into rows for seats, towns and whatever is attached to them. makePlaces()
 * sends each line through Place, whose steps read columns that earlier steps have written, with
 * the values, output and treasury worked out by the functions for place values. Neighbours are
 * linked while rows and lines still match index for index; then the attachments are appended, each
 * copying from its finished city. The sort by ID has to come last, because it breaks that match.
 */
#include "builder/tables/places.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "builder/sources/place_lines.hpp"
#include "builder/tables/neighbours.hpp"
#include "builder/tables/place_values.hpp"
#include "builder/tables/surroundings.hpp"

namespace builder {
namespace {

constexpr const char* kExtra = "DefaultLeaderIcon";  // the column that holds a place's extra fields
constexpr const char* kHomeCulture = "C1";

std::string commaList(std::vector<std::string> codes) {
  std::ranges::sort(codes, isIdBefore);
  return join(codes, ",");
}

// What all places are made from.
struct Sources {
  // A Place keeps references into these, so the sources must outlive it.
  Value dials;
  Index areas, regions, goods, technologies;
  const art::Geography& geography;
  const Matrix& matrix;
};

// One line on its way to a row.
class Place {
 public:
  // The order of the members matters here: `row` exists before the look-ups that are handed it,
  // `kind` before `level`, and `level` before `levelDials`. A level on the line wins over that of
  // the kind. An unknown kind or level is reported only in the body, once all members are set.
  Place(const PlaceLine& place, const Sources& sources)
      : place(place),
        line(place.line),
        sources(sources),
        dials(sources.dials),
        row(Value::object(line.place, {{"ID", place.id}, {"Name", place.name}})),
        region(sources.regions.at(sources.areas.at(place.areaId(), row)["AreaID"].text(), row)),
        regionDials(dials.at("regions").at(region["ID"].text())),
        kind(dials.at(place.isSeat() ? "seats" : "towns")[place.kind]),
        level(int(line.numberAt("level", kind["level"].number()))),
        levelDials(dials.at("levels")["L" + std::to_string(level)]),
        culture(place.inherited("culture", kHomeCulture)) {
    if (!kind.isGiven()) line.fail("no kind of place is called \"" + place.kind + "\"");
    if (!levelDials.isGiven()) line.fail("it needs a level from 3 to 10");
  }

  Value made() && {
    place.isSeat() ? makeSeat() : makeTown();
    return std::move(row);
  }

 private:
  // settle() comes first, since the walls, the treasury, the food and the view all read columns it
  // fills. The technologies must be known before the events, because they bring some and prevent
  // others.
  void makeSeat() {
    const double people = levelDials.at("people").number() * drawFor(row, "p", .87, 1.13) * kind["people"].number(1);
    const double land = levelDials.at("land").number() * drawFor(row, "a", .8, 1.2) * kind["land"].number(1);
    settle(kind["look"].textOr(dials.at("lookByCulture").at(culture).text()), people, land, line.text("marks"));
    row.edit("ChengFang") = std::min(999., row["ChengFang"].number() + kind["walls"].number());
    arm(people);
    layInMaterials();
    const std::vector<std::string> known = technologies();
    row.edit("TechnologyID") = commaList(known);
    const Surroundings surroundings(sources.geography, sources.matrix, place.cell);
    row.edit("Events") = commaList(events(surroundings, known));
    // The kind decides first, then the region, and only then the level.
    row.edit("DevelopmentID") = kind["development"].textOr(regionDials["development"].textOr(level >= 7 ? "D1" : "D5"));

    Value& extra = row.edit(kExtra);
    extra.edit("money") = treasuryOf(row, level);
    extra.edit("food") = row["People"].number() * dials.at("foodPerHead").number();
    if (kind["wages"].isGiven()) extra.edit("worker_income") = kind["wages"].number();
    extra.edit("business_speciality") = wares();
    extra.edit("city_view") = viewIn(surroundings);
    if (level >= 5) extra.edit("boom") = std::floor(people * drawFor(row, "b", 0, dials.at("boomPerHead").number()));
  }

  void makeTown() {
    const auto within = [&](const char* dial, const char* purpose) {
      return drawFor(row, purpose, kind.at(dial).at(size_t{0}).number(), kind.at(dial).at(1).number());
    };
    const double people = within("people", "p") * (kind["byDensity"].number() ? regionDials.at("density").number() : 1);
    const double tilled = kind["landPerHead"].isGiven() ? people * within("landPerHead", "a") : 0;
    // The land is the larger of two figures, so a small town keeps at least its drawn plot: 400
    // people with 30 a head till 12000, which beats a drawn 5000.
    settle(line.text("look", kind.at("look").text()), people, std::max(tilled, within("land", "p")),
           kind["marks"].text());
    row.edit("ArmyCount") = std::floor(people * kind["garrison"].number());
    if (kind["fleet"].isGiven())
      for (const auto& [ship, count] : kind["fleet"].members())
        row.edit("Store").edit("speciality").edit(ship) = count.number();

    Value& extra = row.edit(kExtra);
    if (kind["trades"].number()) extra.edit("business_speciality") = wares();
    // A town without this dial ends here and gets no money, food or view.
    if (!kind["moneyPerHead"].isGiven()) return;
    extra.edit("money") = std::floor(people * within("moneyPerHead", "c"));
    extra.edit("food") = std::floor(people * dials.at("foodPerHead").number());
    extra.edit("city_view") = viewIn({sources.geography, sources.matrix, place.cell});
  }

  // Shared by seats and towns. The plain columns go in before the values and the stock is laid in
  // last, because outputOf() reads the people, the tax, the look and the values from the row.
  void settle(const std::string& look, double people, double land, const std::string& marks) {
    const Value& mood = dials.at("moods")[place.inherited("holder")];
    const Value::Members columns = {{"Introduction", line.text("text")},
                                    {"InfluenceID", place.inherited("holder")},
                                    {"LookID", look},
                                    {"LevelID", "L" + std::to_string(level)},
                                    {"Area", std::floor(land)},
                                    {"People", std::floor(people)},
                                    {"NormalSoldier", std::floor(people * dials.at("reserves").number())},
                                    {"Tax", mood["tax"].number(dials.at("tax").number())},
                                    {"AreaID", place.areaId()},
                                    {"PositionX", cornerOf(place.cell).x},
                                    {"PositionY", cornerOf(place.cell).y},
                                    {"FoodPrice", dials.at("foodPrice")},
                                    {"EventID", dials.at("events").at("atStart")},
                                    {"CultureID", culture}};
    for (const auto& [column, value] : columns) row.edit(column) = value;

    const auto usual = [&](const char* dial) {
      // A figure given by the kind is taken as it stands; the factor `values` applies only to that
      // of the level.
      return kind[dial].number(levelDials.at(dial).number() * kind["values"].number(1));
    };
    // The "+" between the parts sets the sign back, so that a "-" in one does not reach into the
    // next: "N-G" and "X" become "N-G+X", where X still counts upwards.
    const std::string allMarks = join({marks, mood["marks"].text(), line.text("scars")}, "+");
    setValues(row, {usual("culture"), usual("government"), regionDials.at("culture"), allMarks}, dials);
    const double soil = dials.at("soilByHarvests").at(region["Ripe"].textOr("1")).number();
    row.edit(kExtra).edit("earth") = std::round(soil * drawFor(row, "earth", .88, 1.12) * 100) / 100;
    stock(split(line.text("goods")));
  }

  // What goes to market: a city arms its own soldiers before it trades.
  std::vector<std::string> wares() const {
    // Only the list for the market loses the arms; stock() still lists and stores all goods of the
    // line.
    constexpr const char* arms = "S8";
    std::vector<std::string> goods = split(line.text("goods"));
    std::erase_if(goods,
                  [&](const std::string& good) { return sources.goods.at(good, row)["StyleID"].text() == arms; });
    return goods;
  }

  // A quarter as much as lies in its store is on sale.
  void stock(const std::vector<std::string>& goods) {
    const double output = outputOf(row, goods.size(), levelDials.at("output").number());
    row.edit(kExtra).edit("city_speciality") = goods;
    for (const std::string& good : goods) {
      // At least 1, so that a good without a `Capacity` does not lead to a division by zero.
      const double work = std::max(1., sources.goods.at(good, row)["Capacity"].number());
      const double made = dials.at("roundsInStore").number() * drawFor(row, good + "·s", .6, 1.4) * output;
      // The kind's `stockWorth` replaces what the output would give. Goods worth 900 at a
      // `Capacity` of 20 make 45 pieces, of which 11 go on sale; below 4 pieces the quarter would
      // round down to nothing and is left out.
      const double amount =
          std::floor(std::min(dials.at("mostInStore").number(), kind["stockWorth"].number(made) / work));
      if (amount >= 1) row.edit("Store").edit("speciality").edit(good) = amount;
      if (amount >= 4) row.edit("Store").edit("store").edit(good) = std::floor(amount / 4);
    }
  }

  // Enough for the first buildings, which then make more, and for the first drills and wounds.
  void layInMaterials() {
    for (const auto& [good, amount] : dials.at("materials").members()) {
      // Adds to what stock() has put there. Before settle() it would be lost for any good the city
      // makes itself, as stock() overwrites the amount.
      Value& held = row.edit("Store").edit("speciality").edit(good);
      held = held.number() + std::floor(amount.number() * levelDials.at("output").number());
    }
  }

  void arm(double people) {
    const double share = dials.at("garrison").number() * regionDials["garrison"].number(1) * kind["garrison"].number(1);
    // A garrison on the line replaces the whole calculation, including the draw.
    row.edit("ArmyCount") = line.numberAt("garrison", std::floor(people * share * drawFor(row, "m", .85, 1.15)));
    row.edit("ArmyStyle") = place.inherited("troops");
    row.edit("SpecialArmy") = place.inherited("special");
    row.edit("BoatStyle") = place.inherited("boats");
    std::string marks = line.text("marks");
    std::ranges::sort(marks);
    // Sorting makes the choice independent of the order on the line: among equally frequent marks
    // the first in character order wins, so "XNNX" gives N. A mark that stands only once earns no
    // skill.
    const auto best = std::ranges::max_element(marks, {}, [&](char mark) { return std::ranges::count(marks, mark); });
    if (best != marks.end() && std::ranges::count(marks, *best) > 1)
      row.edit("SpecialSkill") = dials.at("skillByMark")[std::string(1, *best)].text();
  }

  // Each culture value has a row of nine techniques; every mark after the first grants one, with those it asks for.
  std::vector<std::string> technologies() const {
    constexpr int kInRow = 9, kMostGranted = 3, kLeastLevelForShips = 5;
    if (culture != kHomeCulture) return {};
    std::vector<std::string> known = dials.at("technologies").texts();
    for (size_t value = 0; value < kCultureValues.size(); value++) {
      const char mark = kCultureValues[value].mark;
      if (mark == 'H' && level < kLeastLevelForShips) continue;
      // The place in kCultureValues fixes the IDs, so that list must keep its order: N is at 0,
      // and three of them grant T1 and T2; G is at 2, and two of them grant T19. Without a mark
      // the count is -1 and the loop does not run.
      const int granted = std::min(kMostGranted, int(std::ranges::count(line.text("marks"), mark)) - 1);
      for (int i = 1; i <= granted; i++) addOnce(known, "T" + std::to_string(value * kInRow + i));
    }
    // `known` grows while it is walked, so the needs of an added technique are followed too. That
    // takes an index, as growing may invalidate iterators, and addOnce() ends the walk even if two
    // techniques ask for each other.
    for (size_t i = 0; i < known.size(); i++)
      for (const std::string& needed : sources.technologies[known[i]]["Condition"]["technology"].texts())
        addOnce(known, needed);
    return known;
  }

  std::vector<std::string> events(const Surroundings& surroundings, const std::vector<std::string>& known) const {
    const Value& all = dials.at("events");
    std::vector<std::string> possible = all.at("everywhere").texts();
    const auto add = [&](const Value& more) {
      for (const std::string& event : more.texts()) addOnce(possible, event);
    };
    add(regionDials["events"]);
    if (surroundings.mayFlood()) add(all.at("byWater"));
    if (surroundings.isCoastal()) add(all.at("bySea"));
    for (const std::string& technology : known) {
      // Taken in the order of `known`: each technology strikes what it prevents from the events
      // gathered so far, then adds its own.
      std::erase(possible, all.at("preventedBy")[technology].text());
      add(all.at("broughtBy")[technology]);
    }
    return possible;
  }

  // Needs the look in the row, so settle() must have run. A kind with `ownView` has a picture for
  // each place; the others share one by culture, look and scenery.
  std::string viewIn(const Surroundings& surroundings) const {
    const std::string common = culture + row["LookID"].text() + "-" + surroundings.scenery();
    return "layouts/cityview/" + (kind["ownView"].number() ? place.id : common);
  }

  const PlaceLine& place;
  const Line& line;
  const Sources& sources;
  const Value& dials;
  Value row;
  const Value &region, &regionDials, &kind;
  const int level;
  const Value& levelDials;
  const std::string culture;
};

// A plot, an outwork or the palace: it has a share of its city's values.
Value attachedTo(const Value& city, int number, const std::string& look, const Value& kind) {
  // The position of -1 stands until attachmentsOf() gives an outwork its cell; plots and the rest
  // keep it.
  Value row = Value::object(city.where(), {{"ID", fmt::format("{}-{}", city["ID"].text(), number)},
                                           {"Name", kind["name"]},
                                           {"LookID", look},
                                           {"BuildingID", city["ID"]},
                                           {"Area", kind.at("land")},
                                           {"People", kind["people"]},
                                           {"ArmyCount", kind["garrison"]},
                                           {"PositionX", -1},
                                           {"PositionY", -1},
                                           {kExtra, kind["extra"]}});
  for (const char* column : {"Tax", "FoodPrice", "EventID", "CultureID", "AreaID", "InfluenceID", "LevelID"})
    row.edit(column) = city[column];
  const auto inherit = [&](const PlaceValue& value) {
    // Rounded down, but never below 1: with a factor of .25 a city's 130 becomes 32 and its 3
    // becomes 1.
    row.edit(value.column) = std::max(1., std::floor(city[value.column].number() * kind["values"].number()));
  };
  std::ranges::for_each(kCultureValues, inherit);
  std::ranges::for_each(kGovernmentValues, inherit);
  return row;
}

Rows attachmentsOf(const Value& city, const PlaceLine& place, const Value& dials) {
  const Line& line = place.line;
  const std::string plots = place.isSeat() ? place.area.text("plots") : "";
  Rows rows;
  // Plots named for a seat's area replace the usual ones of its look. They are numbered from 1 in
  // the order listed.
  for (const std::string& look : plots.empty() ? dials.at("plotsByLook")[city["LookID"].text()].texts() : split(plots))
    rows.push_back(attachedTo(city, int(rows.size()) + 1, look, dials.at("plot")));
  for (const auto& [property, kind] : dials.at("attached").members()) {
    if (!line.has(property)) continue;
    // The number comes from the dials and becomes part of the ID, so it must differ from those of
    // the city's plots. The reference is good only until the next row is added.
    Value& row = rows.emplace_back(attachedTo(city, kind.at("number").whole(), kind.at("look").text(), kind));
    // For an outwork the text on the line is a cell on the map; for anything else it is the name.
    if (contains(kOutworks, property)) {
      const art::P point = cornerOf(line.cellOf(line.text(property)));
      row.edit("PositionX") = point.x;
      row.edit("PositionY") = point.y;
    } else {
      row.edit("Name") = line.text(property);
      // The plots were added first, so the front row is the city's first plot.
      row.edit(kExtra).edit("upper_city") = rows.front()["ID"];
    }
  }
  return rows;
}

}  // namespace

Rows makePlaces(const Content& content, const Tables& tables, const art::Geography& geography, const Matrix& matrix) {
  const Sources sources{content.json("scenario/places.json"),
                        Index(tables["area2"]),
                        Index(tables["area"]),
                        Index(tables["city_speciality"], "Name"),
                        Index(tables["city_technology"]),
                        geography,
                        matrix};
  const std::vector<PlaceLine> places = readPlaceLines(content);
  Rows rows;
  for (const PlaceLine& place : places) rows.push_back(Place(place, sources).made());
  linkNeighbours(rows, places, readPlannedPlaces(content));
  // Counts the places and not the rows, which grow inside the loop. attachmentsOf() has returned
  // rows of its own before the first is appended, so `rows[i]` is no longer in use when the list
  // moves in memory.
  for (size_t i = 0; i < places.size(); i++)
    for (Value& attached : attachmentsOf(rows[i], places[i], sources.dials)) rows.push_back(std::move(attached));
  std::ranges::stable_sort(rows, isIdBefore, [](const Value& row) { return row["ID"].text(); });
  return rows;
}

}  // namespace builder
