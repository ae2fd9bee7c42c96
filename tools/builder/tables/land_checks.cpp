/*
 * Tests the finished tables against the map's matrix and reports what could not work in play:
 * places too close or cut off, ships that cross land, passes that are easily walked round. The
 * checks change neither tables nor matrix and add their faults to a common list, so one run can
 * show many. Distances are counted in cells; the positions of armies and ships are turned into
 * cells first. A place off the map is passed over by the checks of standing, room and ways.
 */
#include "builder/tables/land_checks.hpp"

#include "builder/land/move_grid.hpp"
#include "realm/world/ways/search.hpp"
#include "store/looks.hpp"

namespace builder {
namespace {

constexpr double kLeastCellsApart = 2;  // or their markers cover each other
constexpr double kLeastDetour = 2;
constexpr double kLongestDaysSail = 3, kFarthestFromPort = 7;  // cells
constexpr int kMostDaysAshore = 3;                             // at a port of call

// The bounds are tested first, as the matrix may only be asked about cells on the map.
bool isFirm(const Matrix& matrix, MoveCell cell) {
  return isOnMap(cell) && terrain::isPassable(matrix[cell]) && matrix[cell] != terrain::water;
}

// Each city is compared only with those already set down, so a pair is reported once, at the later
// row. Cities at x 10 and 11 of one row of cells are too near; at 10 and 12 they are exactly 2
// apart and pass.
void checkRoom(const Rows& cities, Faults& faults) {
  Cells<const Value*> standing;
  for (const Value& city : cities) {
    const MoveCell cell = cellOf(city);
    if (!isOnMap(cell)) continue;
    for (MoveCell near : around(cell, int(kLeastCellsApart)))
      if (const Value* other = standing[near]; other && cellsBetween(cell, near) < kLeastCellsApart)
        faults.add(city, "stands too near to {} of {}", (*other)["Name"].text(), other->where());
    standing[cell] = &city;
  }
}

void checkWays(const Tables& tables, const Matrix& matrix, Faults& faults) {
  const Index cities(tables["city"]), routes(tables["path"]);
  Cells<bool> reached;
  // Everything is measured from the first city. If that one were cut off, the fault would show at
  // all the others, so its place in the table matters.
  flood(matrix, cellOf(tables["city"].at(0)), reached);
  for (const Value& city : tables["city"]) {
    if (!isOnMap(cellOf(city))) continue;
    if (!reached[cellOf(city)]) faults.add(city, "cannot be reached by land, ford or ship");
    if (!isSeat(city)) continue;
    const auto isWater = [&](MoveCell cell) { return matrix[cell] == terrain::water; };
    if (isMatchCityLook(Id(city["LookID"].text()), Look::port) &&
        std::ranges::none_of(around(cellOf(city), 3), isWater))
      faults.add(city, "is a port without water");
    const std::string& id = city["ID"].text();
    // A route is stored once for both directions, under the two IDs joined: C9C10 or C10C9 will
    // do. Neighbours that are no seats, such as helping towns, need none.
    for (const std::string& other : city["NearCity"].texts())
      if (isSeat(cities[other]) && !routes[id + other].isGiven() && !routes[other + id].isGiven())
        faults.add(city, "has no route to its neighbour {}", cities[other]["Name"].text());
  }
}

// Without a way: endless.
double lengthOfWay(const Matrix& matrix, MoveCell start, MoveCell end) {
  const Route way = AStar().findPath(matrix.grid(), start, end);
  double length = way.empty() ? HUGE_VAL : 0;
  for (size_t i = 1; i < way.size(); i++) length += cellsBetween(way[i - 1], way[i]);
  return length;
}

// Each point of the course is one day. The first fault ends the check, since what follows would
// mostly repeat it.
void checkCourse(const Value& line, const std::vector<MoveCell>& course, const Matrix& matrix, Faults& faults) {
  int daysAshore = 0;
  for (size_t day = 0; day < course.size(); day++) {
    const MoveCell cell = course[day];
    if (!isOnMap(cell) || !terrain::isPassable(matrix[cell]))
      return faults.add(line, "runs aground at {},{}", cell.x, cell.y);
    // Counts days ashore in a row: three are allowed, the fourth is a fault, and one day on the
    // water starts the count again. Cells on land must still be passable.
    daysAshore = matrix[cell] == terrain::water ? 0 : daysAshore + 1;
    if (daysAshore > kMostDaysAshore) return faults.add(line, "sails over land at {},{}", cell.x, cell.y);
    if (day > 0 && cellsBetween(course[day - 1], cell) > kLongestDaysSail)
      return faults.add(line, "leaps to {},{}", cell.x, cell.y);
  }
}

}  // namespace

void checkShipLines(const Tables& tables, const Matrix& matrix, Faults& faults) {
  const Index cities(tables["city"]);
  for (const Value& line : tables["influence_trade_ship"]) {
    std::vector<MoveCell> course;
    for (const Value& point : line["Path"].items())
      course.push_back(cellUnder(point["x"].number(), point["y"].number()));
    checkCourse(line, course, matrix, faults);

    // Makes a test for one port, which it holds by reference; the port's row must live as long as
    // the test.
    const auto isNear = [](const Value& port) {
      return [&port](MoveCell cell) { return cellsBetween(cell, cellOf(port)) <= kFarthestFromPort; };
    };
    const Value& home = cities[line["CityID"]];
    if (!isMatchCityLook(Id(home["LookID"].text()), Look::tradeShipPort))
      faults.add(line, "starts from {}, which is no harbour", home["Name"].text());
    // The empty course is asked about first, because it has no front or back to look at.
    if (course.empty() || !isNear(home)(course.front()) || !isNear(home)(course.back()))
      faults.add(line, "must lead from {} and back", home["Name"].text());
    // A call means that the ship is within 7 cells of the port on some day of the course.
    for (const std::string& id : line["Citys"].texts())
      if (std::ranges::none_of(course, isNear(cities[id])))
        faults.add(line, "never calls at {}", cities[id]["Name"].text());
  }
}

void checkPlacesOnLand(const Tables& tables, const Matrix& matrix, Faults& faults) {
  for (const Value& army : tables["army"])
    if (army["isOut"].number() && !isFirm(matrix, cellUnder(army["ArmyX"].number(), army["ArmyY"].number())))
      faults.add(army, "stands where nobody can walk");
  for (const Value& city : tables["city"])
    if (isOnMap(cellOf(city)) && !isFirm(matrix, cellOf(city))) faults.add(city, "stands where nobody can walk");
  checkRoom(tables["city"], faults);
  checkWays(tables, matrix, faults);
}

// Each line names the pass and the two ends of the way through it. The way is measured twice, with
// the pass open and with the cells around it blocked, and the two lengths are compared.
void checkPasses(const Content& content, const Tables& tables, const Matrix& matrix, Faults& faults) {
  const Index cities(tables["city"], "Name");
  for (Line& line : content.lines("checks/passes.txt")) {
    line.allow({"at"});
    const auto cellNamed = [&](const std::string& name) {
      // A comma marks a cell written out, as in "12,34"; anything else must be the name of a
      // city's row.
      if (name.find(',') != name.npos) return line.cellOf(name);
      if (!cities[name].isGiven()) line.fail("no place is called " + name);
      return cellOf(cities[name]);
    };
    const MoveCell start = cellNamed(line[1]), end = cellNamed(line[2]);
    Matrix shut = matrix;  // an enemy stops whoever comes within reach
    // "at" moves the blocked spot away from the place that the line is named for. The ends stay
    // open even within reach, or there would be no way to measure.
    for (MoveCell cell : around(cellNamed(line.text("at", line[0]))))
      if (cell != start && cell != end) shut[cell] = terrain::blocked;
    const double open = lengthOfWay(matrix, start, end), round = lengthOfWay(shut, start, end);
    // Has to come before the comparison: with no way at all both lengths are endless, and endless
    // is not less than twice endless. Otherwise a way of 20 cells needs a detour of 40 or more,
    // and a pass with no way round it holds.
    if (open == HUGE_VAL) faults.add(line.place, line[0] + " leads nowhere");
    else if (round < kLeastDetour * open)
      faults.add(line.place,
                 fmt::format("{} does not hold: {:.0f} cells through it, {:.0f} round it", line[0], open, round));
  }
}

}  // namespace builder
