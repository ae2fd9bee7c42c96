#pragma once
#include "realm/world/army/troops.hpp"
#include "realm/world/army/two_factions.hpp"
#include "store/map_event.hpp"
#include "store/news.hpp"

// Two factions whose armies reach 200 points, use no tactics unless a test says so, and whose officers never yield.
class Battlefield : public TwoFactions {
 protected:
  static constexpr MapPoint plain{1600, 3200};  // far from every city

  Army fighter(City city, MapPoint point, std::string_view columns = "") {
    const Army army = field(city, point, columns);
    army.edit().Morale = 25;
    return army;
  }
  static MapPoint westOf(City city, double apart) { return {city.point().x - apart, city.point().y}; }

  // Who has struck whom since the last call.
  std::vector<std::string> blows() {
    std::vector<std::string> all;
    for (const MapEvent& event : std::exchange(story.news.events, {})) {
      std::string targets;
      for (const Impact& impact : event.impacts) targets += " " + impact.target.text();
      if (!targets.empty()) all.push_back(event.who.text() + " >" + targets);
    }
    return all;
  }
  using Blows = std::vector<std::string>;
};
