#pragma once
#include <cstdint>
#include <limits>
#include <vector>

#include "realm/world/ways/grid.hpp"

// The search for a way over a move grid, in eight directions. Land and water meet only on the shore.
// One object serves any number of searches on any grids, and a search pays only for the cells that it touches.
class AStar {
 public:
  // How many cells a search may look at before it gives up.
  static constexpr int computerLimit = 1000, playerLimit = 4000, noLimit = std::numeric_limits<int>::max();

  // The way from start to end, both included; empty when there is none within the limit.
  Route findPath(const MoveGrid& grid, MoveCell start, MoveCell end, int limit = noLimit);

  // Whether a search may enter the cell. Where a matrix is too short for its grid, the rest counts as open ground.
  static bool isWalkable(const MoveGrid& grid, MoveCell cell);

 private:
  struct Node {
    double cost = 0;  // of the best way known from the start
    int parent = -1;
    int heapPlace = -1;        // -1: closed
    std::uint32_t search = 0;  // the one that last touched it; to any other the node is new
  };
  struct Open {
    double total, remaining;  // the estimate of the whole way, and of what is left
    int index;
    bool isBefore(const Open& other) const {
      return total < other.total || (total == other.total && remaining < other.remaining);
    }
  };

  void begin(const MoveGrid& grid);
  void expand(const MoveGrid& grid, int index, MoveCell end);
  bool isBestWay(int index, double cost) const;
  void reach(int index, int parent, double cost, double remaining);
  int popBest();
  void siftUp(int place, Open entry);
  void put(int place, Open entry);
  Route wayTo(const MoveGrid& grid, int index) const;

  std::vector<Node> nodes;
  std::vector<Open> heap;
  std::uint32_t search = 0;
};
