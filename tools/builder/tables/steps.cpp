/*
 * Plans the two build steps for tables and texts. The databases are made in one chain: land
 * matrix, tables, routes, checks, and writing last. Matrix and routes pass through intermediate
 * folders under keys of their own, so their keys must name whatever their results depend on. The
 * texts need no making and are written out as they are, after a look at the help pages and the
 * constants.
 */
#include "builder/tables/steps.hpp"

#include "base/text.hpp"
#include "builder/land/move_grid.hpp"
#include "builder/tables/databases.hpp"
#include "builder/tables/realm_tables.hpp"

namespace builder {
namespace {

// Matrix and routes take longest and change least: they are kept apart from the databases.
Matrix keptMatrix(const Step& step, const Content& content, const art::Geography& geography) {
  const auto make = [&](const fs::path& folder) {
    writeBytes(folder / "matrix", planLand(geography, readWays(content), readSites(content)).matrix.text());
  };
  // The matrix is read back from its file even when it has just been made, so both cases take the
  // same path. Each byte becomes one value.
  const std::string cells = readBytes(step.intermediate({"matrix", landKey(content), make}) / "matrix");
  Matrix matrix;
  matrix.values.assign(cells.begin(), cells.end());
  return matrix;
}

Rows keptRoutes(const Step& step, const std::vector<RouteEnds>& wanted, const Matrix& matrix) {
  // The ends are part of the key with their cells, not just their IDs: a city that moves keeps its
  // ID but needs new routes.
  std::string ends;
  for (const RouteEnds& route : wanted)
    ends += fmt::format("{} {} {};", route.id, indexOf(route.start), indexOf(route.end));
  // Whatever can change a route must be named here: its ends, the ground, and the code of search
  // and grid. If one were left out, old routes would stay in use after it changed.
  const Key key = Key()
                      .text(ends)
                      .text(matrix.text())
                      .code("tools/builder/tables/routes")
                      .code("src/realm/world/ways/search")
                      .code("src/realm/world/ways/grid");
  const auto make = [&](const fs::path& folder) {
    std::vector<std::string> lines(wanted.size());
    // Each route writes to its own slot, so the threads need no lock and the file keeps the order
    // of `wanted`. Routes without a way are empty texts and vanish in the join.
    step.inParallel(wanted.size(), [&](size_t i) { lines[i] = routeLine(wanted[i], matrix); });
    writeBytes(folder / "path.jsonl", join(lines, ""));
  };
  return Content{step.intermediate({"routes", key, make})}.jsonLines("path.jsonl");
}

void makeDatabases(const Step& step, const fs::path& folder) {
  const Content content{step.content("")};
  const art::Geography geography = readGeography(content);
  const Matrix matrix = keptMatrix(step, content, geography);
  Tables tables = makeTables(content, geography, matrix);
  // The routes need the finished cities, factions and raids, so they come after makeTables(). They
  // join the tables before the checks, which therefore see them like other rows.
  tables["path"] = keptRoutes(step, wantedRoutes(tables, readPlannedPlaces(content)), matrix);
  checkTables(content, tables, matrix);
  writeDatabases(tables, folder);
}

}  // namespace

// The key takes in the land, the source folders and the code that shapes the tables. A new folder
// or module that bears on the databases must be added to these lists.
void planTables(Step& step) {
  Key key = landKey({step.content("")});
  for (const char* folder : {"scenario", "reference", "lists", "constants", "texts", "checks"})
    key = key.file(step.content(folder));
  for (const char* code : {"src/base/", "src/store/", "src/realm/world/ways/search", "src/realm/world/ways/grid",
                           "tools/builder/sources/", "tools/builder/tables/"})
    key = key.code(code);
  // The task holds the step by reference and may run after this function has returned, so the step
  // must outlive it.
  step.add({"databases", key, [&step](const fs::path& folder) { makeDatabases(step, folder); }, 100});
}

void planTexts(Step& step) {
  const Content content{step.content("")};
  for (const Value& page : content.jsonLines("texts/help/pages.jsonl"))
    if (!fs::exists(step.content("texts/help") / (page["File"].text() + ".md")))
      step.fault(page.where() + ": there is no help page " + page["File"].text());
  for (const std::string& file : content.files("constants", ".json")) content.json(file);  // throws when it is broken
  // An empty ending takes in files of every kind, and each keeps its path from content/.
  for (const char* folder : {"texts", "constants"})
    for (const std::string& file : content.files(folder, "")) step.write(file, content.text(file));
}

}  // namespace builder
