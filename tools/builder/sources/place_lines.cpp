/*
 * Reads the places of the scenario and those that city works will found later. In a scenario file
 * an area line holds for the places below it until the next area line, and not beyond the file.
 * Each place is checked against the properties of its kind, and the places of all files are then
 * sorted together by id. Planned places keep the order of their sources.
 */
#include "builder/sources/place_lines.hpp"

#include <algorithm>
#include <optional>

#include "base/lists.hpp"
#include "builder/land/cells.hpp"

namespace builder {
namespace {

const std::vector<std::string> kOfAreas = {"holder", "culture", "troops", "special", "boats", "plots"};
const std::vector<std::string> kOfTowns = {"holder", "culture", "level", "look", "scars", "goods", "text"};
const std::vector<std::string> kOfSeats = {"holder", "culture", "troops",  "special", "boats",    "level",
                                           "marks",  "scars",   "goods",   "text",    "garrison", "near",
                                           "height", "tower",   "rampart", "palace"};

}  // namespace

bool PlaceLine::isSeat() const { return isOneOf(kind, {"metropolis", "city", "tent", "port", "pass"}); }

std::vector<PlaceLine> readPlaceLines(const Content& content) {
  std::vector<PlaceLine> places;
  for (const std::string& file : content.files("scenario/places", ".txt")) {
    std::optional<Line> area;
    for (Line& line : content.lines(file)) {
      if (line[0] == "area") {
        line.allow(kOfAreas);
        area = line;
        continue;
      }
      if (!area) line.fail("a place needs the line of its area above it");
      // Counted before allow can take bare words away, so a property of a place has to be written
      // with its value.
      if (line.words.size() > 4) line.fail("\"" + line[4] + "\" means nothing here");
      // The place gets copies of its own line and of its area's, so a later area line does not
      // change it.
      PlaceLine place{line[0], line[1], line[2], line.cellOf(line[3]), line, *area};
      place.line.allow(place.isSeat() ? kOfSeats : kOfTowns);
      places.push_back(std::move(place));
    }
  }
  std::ranges::stable_sort(places, isIdBefore, &PlaceLine::id);
  return places;
}

bool isIdBefore(const std::string& first, const std::string& second) {
  // Compares the number after the first character, so c9 comes before c10. On equal numbers the
  // shorter id goes first, c7 before c07, and then the text decides, c7 before p7.
  const auto order = [](const std::string& id) { return std::tuple(std::atoi(id.c_str() + 1), id.size(), id); };
  return order(first) < order(second);
}

std::vector<PlannedPlace> readPlannedPlaces(const Content& content) {
  std::vector<PlannedPlace> planned;
  for (const char* file : {"reference/city_engineering.jsonl", "reference/city_station2.jsonl"})
    for (const Value& work : content.jsonLines(file))
      for (const Value& place : work["Effect"]["new_city"].items()) {
        const MoveCell cell = cellUnder(place.at("x").number(), place.at("y").number());
        // Fails on the whole work, whose line in the file is known, and names the place within it.
        if (!isOnMap(cell)) work.fail(place["name"].text() + " lies beyond the map");
        planned.push_back({place["cityid"].text(), place["name"].text(), place["lookid"].text(), work.where(), cell});
      }
  return planned;
}

}  // namespace builder
