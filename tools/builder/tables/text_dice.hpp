#pragma once
#include <random>

#include "builder/sources/value.hpp"

namespace builder {

// Draws that depend on nothing but a text, on every compiler: one more officer changes nobody in another city.
class TextDice {
 public:
  explicit TextDice(const std::string& seed);

  double next();  // 0 to 1
  bool chance(double share) { return next() < share; }
  int below(int count) { return int(next() * count); }
  double near(double mean, double spread);
  // Of a list of texts, or of a text with blanks between its words. Fails when there is none.
  std::string oneOf(const Value& choices);
  // The name of a member, as often as its number says.
  std::string byWeight(const Value& weights);

 private:
  std::mt19937 twister;
};

}  // namespace builder
