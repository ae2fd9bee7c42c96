#include "base/flat_map.hpp"

#include <map>

#include "base/random.hpp"

// Few keys and many changes, so that searches run over each other and over the end of the memory.
TEST(FlatMap, FindsWhatAStandardMapFinds) {
  Random random{1};
  FlatMap<int, int> flat;
  std::map<int, int> standard;
  for (int step = 0; step < 20000; ++step) {
    const int key = random.whole(0, 300);
    if (random.chance(0.5)) {
      flat[key] = standard[key] = step;
    } else {
      flat.erase(key);
      standard.erase(key);
    }
    const int wanted = random.whole(0, 300);
    const int* found = flat.find(wanted);
    ASSERT_EQ(found ? *found : -1, standard.contains(wanted) ? standard[wanted] : -1) << step;
  }
}
