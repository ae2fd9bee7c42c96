/*
 * Chooses the pairs of places between which a route is stored and turns each pair into a line of
 * JSON. The pairs are gathered in a set from nearness, capitals and raids, so a pair wanted for
 * several reasons appears once. Only then are those dropped whose ends have no known cell.
 */
#include "builder/tables/routes.hpp"

#include <fmt/ranges.h>

#include <set>

#include "realm/world/ways/search.hpp"
#include "store/looks.hpp"

namespace builder {
namespace {

constexpr double kNearCells = 3000. / kCellSide;
constexpr size_t kLongestRoute = 300;  // cells
constexpr size_t kGreatFactions = 3;   // the first of their table

using Pairs = std::set<std::pair<std::string, std::string>>;

// Puts the lesser ID first, by text, so that both directions make one pair: C2 and C10 are kept as
// C10, C2.
void add(Pairs& pairs, const std::string& one, const std::string& other) {
  if (one != other) pairs.insert(std::minmax(one, other));
}

// A city without a lord, or a lord without a ruler, gives an empty ID here. Such pairs do no harm,
// as wantedRoutes() keeps none whose ends are not in its map of seats.
void addCapitals(Pairs& pairs, const Tables& tables) {
  const Index heroes(tables["hero"]), factions(tables["influence"]);
  const auto capitalOf = [&](const Value& faction) { return heroes[faction["LeaderID"]]["Position"].text(); };
  for (const Value& city : tables["city"]) add(pairs, city["ID"].text(), capitalOf(factions[city["InfluenceID"]]));
  const Rows& all = tables["influence"];
  for (size_t great = 0; great < std::min(kGreatFactions, all.size()); great++)
    for (const Value& faction : all) add(pairs, capitalOf(all[great]), capitalOf(faction));
}

}  // namespace

std::vector<RouteEnds> wantedRoutes(const Tables& tables, const std::vector<PlannedPlace>& planned) {
  std::map<std::string, MoveCell> seats;
  for (const Value& city : tables["city"])
    if (isSeat(city)) seats[city["ID"].text()] = cellOf(city);
  for (const PlannedPlace& place : planned)
    if (isMatchCityLook(Id(place.look), Look::mainCity)) seats[place.id] = place.cell;

  Pairs pairs;
  for (const auto& [one, here] : seats)
    for (const auto& [other, there] : seats)
      if (cellsBetween(here, there) < kNearCells) add(pairs, one, other);
  addCapitals(pairs, tables);
  for (const Value& raid : tables["attack_event"])
    for (const std::string& from : raid["Content"]["from_city"].texts())
      for (const std::string& to : raid["Content"]["target_city"].texts()) add(pairs, from, to);

  std::vector<RouteEnds> wanted;
  for (const auto& [one, other] : pairs)
    if (seats.contains(one) && seats.contains(other)) wanted.push_back({one + other, seats[one], seats[other]});
  // The order of the pairs is not that of the joined IDs: (A, Z) comes before (A1, B), but A1B
  // before AZ.
  std::ranges::sort(wanted, {}, &RouteEnds::id);
  return wanted;
}

std::string routeLine(const RouteEnds& ends, const Matrix& matrix) {
  // Lines are made in parallel, so each thread keeps a search of its own and uses it again for its
  // next route.
  thread_local AStar search;
  std::vector<int> cells;
  for (MoveCell cell : search.findPath(matrix.grid(), ends.start, ends.end)) cells.push_back(indexOf(cell));
  // A way of 300 cells is still stored, one of 301 gives no row.
  if (cells.empty() || cells.size() > kLongestRoute) return "";
  return fmt::format(R"({{"ID":"{}","Path":[{}]}})", ends.id, fmt::join(cells, ",")) + "\n";
}

}  // namespace builder
