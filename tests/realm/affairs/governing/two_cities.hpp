#pragma once
#include <gmock/gmock.h>

#include "store/news.hpp"
#include "support/two_realms.hpp"

// The player's capital and a city of the computer, in one sub-region.
class TwoCities : public TwoRealms {
 public:
  // Months count from 0, and so do their ten-day parts.
  void turnTo(int month, int part = 0) {
    story.config->GameRound = 200 * roundsPerYear + month * roundsPerMonth + part;
  }

  Hero governor(std::string_view id, City city, std::string_view columns = "") {
    const Hero hero = officer(id, city, columns);
    city.LeaderID(hero->ID);
    return hero;
  }

  std::vector<std::string> notes() const {
    std::vector<std::string> lines;
    for (const News& note : story.news.arrMutingInfo) lines.push_back(note.content);
    return lines;
  }

  static auto between(double least, double most) { return testing::AllOf(testing::Ge(least), testing::Le(most)); }

  const City home = place("C1", han);
  const City abroad = place("C2", chu);
};
