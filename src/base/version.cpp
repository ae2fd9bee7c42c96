#include "base/version.hpp"

#include <charconv>

#include "base/text.hpp"

static double weigh(std::string_view version) {
  double weight = 0;
  for (const std::string& part : split(version, '.')) {
    int number = 0;
    std::from_chars(part.data(), part.data() + part.size(), number);
    weight = (weight + number) * 10;
  }
  return weight;
}

std::string getGameVersion() { return "1.3.0"; }

int compareVersion(std::string_view version, std::string_view other) {
  const double difference = weigh(other) - weigh(version);
  return (difference > 0) - (difference < 0);
}
