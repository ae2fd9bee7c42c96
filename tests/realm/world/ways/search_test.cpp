/*
 * Checks AStar on small hand-drawn grids: which steps are allowed, which way is preferred, and
 * when the search gives up. A grid is a string of terrain codes read row by row, and a route is
 * the list of cells from start to end, both included. An empty route means that there is no way or
 * that the limit was reached.
 */
#include "realm/world/ways/search.hpp"

#include <gtest/gtest.h>

TEST(Search, FindsTheWayThatTheGroundAllows) {
  struct Case {
    const char* what;
    int columns;
    const char* cells;
    MoveCell start, end;
    Route way;
  };
  const Case cases[] = {
      {"staying put, even in the mountains", 2, "02", {0, 0}, {0, 0}, {{0, 0}}},
      {"into the mountains", 2, "20", {0, 0}, {1, 0}, {}},
      {"over an unknown code", 3, "272", {0, 0}, {2, 0}, {}},
      {"off the grid", 2, "22", {0, 0}, {2, 0}, {}},
      {"not round the edge", 3, "202202", {2, 0}, {0, 1}, {}},
      {"slantwise between two blocks", 2, "2002", {0, 0}, {1, 1}, {{0, 0}, {1, 1}}},
      {"no boarding without a shore", 2, "24", {0, 0}, {1, 0}, {}},
      {"no landing without a shore", 2, "46", {0, 0}, {1, 0}, {}},
      {"by the shore", 3, "244300", {0, 0}, {2, 0}, {{0, 0}, {0, 1}, {1, 0}, {2, 0}}},
      {"around rough ground", 3, "252222", {0, 0}, {2, 0}, {{0, 0}, {1, 1}, {2, 0}}},
      {"by the road", 3, "222202262", {0, 1}, {2, 1}, {{0, 1}, {1, 2}, {2, 1}}},
  };
  AStar search;  // one for all: nothing of a search may show in the next
  for (const Case& one : cases) {
    const std::string_view cells = one.cells;
    const MoveGrid grid{one.columns, static_cast<int>(cells.size()) / one.columns, cells};
    EXPECT_EQ(search.findPath(grid, one.start, one.end), one.way) << one.what;
  }
}

TEST(Search, LooksAtNoMoreCellsThanItsLimitAndWastesNoneInTheOpen) {
  const std::string cells(20 * 20, terrain::land);
  const MoveGrid grid{20, 20, cells};
  AStar search;
  // The straight way from column 0 to 9 has exactly ten cells, so a limit of ten suffices only if
  // no cell beside it is looked at. With nine the result is empty, not a partial way.
  EXPECT_EQ(search.findPath(grid, {0, 5}, {9, 5}, 10).size(), 10u);
  EXPECT_TRUE(search.findPath(grid, {0, 5}, {9, 5}, 9).empty());
}

TEST(Search, TakesTheShortestWayThroughAMaze) {
  const MoveGrid grid{7, 5,
                      "2222222"
                      "2000002"
                      "2022202"
                      "2020222"
                      "2220000"};
  // The way round the left takes seven steps, four of them slantwise; the one round the right
  // takes eight, with three slantwise.
  EXPECT_EQ(AStar().findPath(grid, {2, 0}, {3, 2}),
            (Route{{2, 0}, {1, 0}, {0, 1}, {0, 2}, {0, 3}, {1, 4}, {2, 3}, {3, 2}}));
}
