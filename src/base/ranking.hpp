#pragma once
#include <algorithm>
#include <vector>

// Those that pass the test go to the front; both groups keep their order.
template <class T, class Test> void putFirst(std::vector<T>& list, Test passes) {
  std::stable_partition(list.begin(), list.end(), passes);
}
