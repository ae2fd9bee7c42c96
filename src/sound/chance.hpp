// The same seed gives the same performance. Give each draw a name of its own: two in one expression differ between
// compilers.
#pragma once
#include <cstdint>

namespace sound {

class Chance {
 public:
  explicit Chance(uint64_t seed) : state(seed * 0x9E3779B97F4A7C15 + 1) {
    for (int i = 0; i < 4; i++) noise();
  }
  double noise() {  // -1 to 1
    state ^= state << 13;
    state ^= state >> 7;
    state ^= state << 17;
    return static_cast<double>(state >> 11) / static_cast<double>(uint64_t{1} << 52) - 1;
  }
  double between(double low, double high) { return low + (high - low) * (noise() + 1) / 2; }
  double bell() {  // about normal, with a deviation of 1
    double sum = 0;
    for (int i = 0; i < 3; i++) sum += noise();
    return sum;
  }

 private:
  uint64_t state;
};

}  // namespace sound
