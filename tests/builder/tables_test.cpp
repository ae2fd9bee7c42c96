/*
 * Builds the game tables from the shipped sources, then spoils one thing after another and expects
 * a fault at the right line. Tests on the fixture change finished tables or the land and run the
 * checks again; the others add a line to a source text and let the readers stumble over it. The
 * sources on disk stay untouched in both.
 */
#include <unistd.h>

#include "base/text.hpp"
#include "builder/frame/sources.hpp"
#include "builder/land/move_grid.hpp"
#include "builder/tables/databases.hpp"
#include "builder/tables/realm_tables.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/officer/command_size.hpp"
#include "store/file.hpp"

namespace builder {
namespace {

using testing::ContainsRegex;

Content shipped() { return {fs::path(checkoutFolder()) / "content"}; }

// The changed text is kept in memory and takes the place of the file when it is read. The new line
// is the last one, which the tests rely on to know its number.
Content withLine(const std::string& file, const std::string& line) {
  Content content = shipped();
  content.replaced[file] = content.text(file) + line + "\n";
  return content;
}

// Gives the message of the fault, or an empty text if there was none. Other kinds of exceptions
// pass through and fail the test.
template <class Work> std::string faultsOf(Work work) {
  try {
    work();
    return "";
  } catch (const std::runtime_error& faults) {
    return faults.what();
  }
}

// Holds the land and the tables as a build would make them, anew for each test, so that one test
// may spoil them without harm to the next. The constructor adds the routes between near
// neighbours, which need the finished tables and the land; a pair without a route gives an empty
// line and no row.
class BuiltRealm : public testing::Test {
 protected:
  BuiltRealm() {
    constexpr double kFarthestNeighbours = 41;  // cells: the long routes would only cost time
    for (const RouteEnds& ends : wantedRoutes(tables, readPlannedPlaces(content)))
      if (cellsBetween(ends.start, ends.end) < kFarthestNeighbours)
        if (const std::string line = routeLine(ends, matrix); !line.empty())
          tables["path"].push_back(Value::parse(line, "routes"));
  }

  // One cell to overwrite. The column may be a path with dots into a nested value, the new value
  // is JSON, and the fault is a regular expression.
  struct Break {
    std::string table, id, column, json, fault;
  };
  // All at once: one run must report every fault, each at the line of its row.
  void expectFound(const std::vector<Break>& breaks) {
    std::vector<std::string> lines;
    for (const Break& one : breaks) {
      // The ID has to exist, as the result of the search is used unchecked. Breaks are applied in
      // order, so a row whose ID is overwritten cannot be found by its old one afterwards.
      Value& row = *std::ranges::find(tables[one.table], one.id, [](const Value& row) { return row["ID"].text(); });
      Value* cell = &row;
      // For "PhotoPath.skill" this steps into PhotoPath first and then into skill. A pointer is
      // needed because the target moves with each step.
      for (const std::string& name : split(one.column, '.')) cell = &cell->edit(name);
      *cell = Value::parse(one.json, "");
      lines.push_back(row.where());
    }
    // The checks run once, after all the breaks, so a check that stopped at its first fault would
    // fail here.
    const std::string found = faults();
    // The pattern does not cross a line break: the fault must stand in the same line as the place
    // of its own row.
    for (size_t i = 0; i < breaks.size(); i++)
      EXPECT_THAT(found, ContainsRegex(lines[i] + ": [^\n]*" + breaks[i].fault));
  }
  // Looks at the tables and the land as they are at this moment, with every change a test has made
  // so far.
  std::string faults() {
    return faultsOf([&] { checkTables(content, tables, matrix); });
  }

  // The order of these members matters: each is made from those above it. Only the land and the
  // tables can be changed, as they are what the tests spoil.
  const Content content = shipped();
  const art::Geography geography = readGeography(content);
  Matrix matrix = planLand(geography, readWays(content), readSites(content)).matrix;
  Tables tables = makeTables(content, geography, matrix);
};

TEST_F(BuiltRealm, PassesItsChecksAndLoadsAsAGame) {
  // Stops the test at once, since tables with faults are not worth writing and loading.
  ASSERT_EQ(faults(), "");
  const fs::path assets = fs::temp_directory_path() / fmt::format("kaldora-tables-{}", getpid());
  writeDatabases(tables, assets);
  const Loaded loaded = loadStory(assets / "data/Qv03.sqlite", {.assets = assets});
  // The story is in memory by now. Clearing up before the next assertion leaves no folder behind
  // if loading failed.
  fs::remove_all(assets);
  ASSERT_TRUE(loaded.story) << loaded.detail;
  EXPECT_TRUE(loaded.faults.empty());

  StoryInfo& story = *loaded.story;
  int living = 0;
  // People whose health is H3 are left out, and the rest must come to the total asked for in the
  // source.
  for (Hero hero : story.heroes.all()) living += hero->HealthyID != "H3"_id;
  EXPECT_EQ(living, content.json("scenario/people.json")["total"].whole());
  // Other tables name made people by their IDs: the same sources must give the same people everywhere.
  const Hero counsellor = story.heroes[story.influences["Z11"_id]->CounsellorID];
  EXPECT_EQ(counsellor->FamilyName + counsellor->Name, "管公胜");

  for (Hero hero : story.heroes.all()) refreshArmyCount(hero);
  for (Army army : story.armies.all()) {
    double men = 0;
    for (double inSlot : army->ArmyCount) men += inSlot;
    EXPECT_LE(men, getMaxArmyCount(army)) << army->Name;
  }

  // The van of the played faction starts from here, and the way to the capital leads through the pass.
  const auto& route = story.reference.path[Id("C001C1502")].Path;
  // A route is a list of cell numbers, so the pass is looked up by name and its position turned
  // into such a number.
  EXPECT_THAT(route, testing::Contains(indexOf(cellOf(Index(tables["city"], "Name")[std::string("武关")]))));
}

TEST_F(BuiltRealm, FindsValuesThatDoNotFit) {
  // Each break spoils a row of its own, so every expected place is a different line. One gives H9
  // the ID of H8, and the fault must also name the file where that ID already stands.
  expectFound({
      {"hero", "H2", "Powr", "90", "Powr is no column"},
      {"hero", "H3", "Power", "200", "Power"},
      {"hero", "H4", "Power", R"("strong")", "Power is no number"},
      {"hero", "H5", "Sex", R"("无")", "none of"},
      {"hero", "H6", "Position", R"("C99999")", "no city C99999"},
      {"hero", "H7", "PhotoPath.skill", R"(["S1", "S999"])", "no army_skill S999"},
      {"hero", "H9", "ID", R"("H8")", "has the ID of content/scenario/hero.jsonl:"},
      {"hero", "H1", "Name", R"("季")", "must be 刘邦"},
      {"influence", "Z2", "FlagName", R"("")", "FlagName: is missing"},
      {"army_style", "B002", "Resource", R"({"月亮": 1})", "no city_speciality 月亮"},
      {"city_engineering", "X108", "Effect.new_city", R"([{"lookid": "L9999"}])", "no city_look L9999"},
      {"city", "C017", "ArmyStyle", R"("B002,B999")", "no army_style B999"},
  });
  // A row that is gone has no line to report, so the fault points to the list that asks for it.
  // The breaks from above are still in the tables, and this fault has to appear among theirs.
  std::erase_if(tables["army_boat"], [](const Value& row) { return row["ID"].text() == "Boat009"; });
  EXPECT_THAT(faults(), ContainsRegex("content/checks/named.txt:[0-9]+: army_boat Boat009 is missing"));
}

TEST_F(BuiltRealm, FindsRowsThatContradictEachOther) {
  // Taken from the first row, so the test holds whatever ID that army has.
  const std::string army = tables["army"][0]["ID"].text();
  // Most of these values would pass on their own; they are wrong only beside another row. C022 is
  // broken twice, so its new position is 20000 and 15000 together, and both faults are expected at
  // its one line.
  expectFound({
      {"hero", "H41", "Position", R"("C001")", "a place of another lord"},
      {"hero", "H91", "Position", R"("C010")", "where no officer can be"},
      {"hero", "H4", "IdentityID", R"("I5")", "must be a ruler both"},
      {"hero", "H2", "PhotoPath.father", R"("H10")", "cannot have H10 as his father"},
      {"hero", "H3", "PhotoPath.item", R"(["T004"])", "carries T004"},
      {"influence", "Z2", "CounsellorID", R"("H4")", "has no council"},
      {"army", army, "ArmyCount", R"("1,2,3")", "five slots"},
      {"area2", "P1", "Capital", R"("C061")", "capital in another area"},
      {"city", "C017", "LeaderID", "null", "nobody to govern it"},
      {"city", "C022", "PositionX", "20000", "where nobody can walk"},
      {"city", "C022", "PositionY", "15000", "cannot be reached"},
      {"city", "C023", "PositionX", "9344", "too near to"},
      {"city", "C004", "NearCity", R"("C2222")", "no route to its neighbour"},
      {"famous_skill", "J62", "Effect.object", "0", "announced every round"},
      {"influence_trade_ship", "S01", "Citys", R"("C449,C001")", "never calls at 咸阳"},
      {"influence_trade_ship", "S02", "CityID", R"("C449P")", "must lead from 之罘港 and back"},
      {"influence_trade_ship", "S04", "Path", R"([{"x": 15072, "y": 5536}, {"x": 14432, "y": 5344}])", "leaps"},
      {"influence_trade_ship", "S05", "Path", R"([{"x": 15072, "y": -64}])", "runs aground"},
  });
}

TEST_F(BuiltRealm, NoticesAGapInTheMountains) {
  // Ten cells downwards and sixteen across meet at column 153, row 127, and open a way through the
  // mountains. The tables stay as they were, so the fault comes from the land alone.
  for (int row = 118; row <= 127; row++) matrix[{153, row}] = terrain::land;
  for (int column = 148; column <= 163; column++) matrix[{column, 127}] = terrain::land;
  EXPECT_THAT(faults(), ContainsRegex("content/checks/passes.txt:[0-9]+: 武关 does not hold"));
}

const std::string kPlaces = "scenario/places/sili.txt", kGoods = "reference/city_speciality.jsonl";

TEST(BuilderSources, StopAtTheBrokenLine) {
  // Each line goes to the end of its file by itself, and reading must fail at exactly that line.
  const struct {
    std::string file, line, fault;
  } cases[] = {
      {kPlaces, "C9001 新城 town 148,918", "no cell of the map"},
      {kPlaces, "C9001 新城 town", "too short"},
      {kPlaces, "C9001 新城 hamlet 100,60", "no kind of place"},
      {kPlaces, "C9001 新城 city 100,60", "needs a level"},
      {kPlaces, "C9001 新城 city 100,60 level=4 garison=800", "\"garison\" means nothing here"},
      {kPlaces, "C9001 新城 city 100,60 level=4 marks=JQ", "no value has the mark 'Q'"},
      {kPlaces, "C9001 新城 city 100,60 level=4 near=咸阳,文关", "is called 文关"},
      {kPlaces, "C9001 新城 town 100,60 goods=粟米,月亮", "there is no \"月亮\""},
      {kGoods, R"({"ID": "999", "Name": "月亮", "Resource": {"月亮": 1}})", "made of itself"},
      {kGoods, R"({"ID": "999" "Name": "月亮"})", "no JSON"},
      {"land/rivers.txt", "river 新河 rank=7 110,30 111,31", "rank is 1 to 4"},
  };
  for (const auto& one : cases) {
    const Content content = withLine(one.file, one.line);
    // The added line ends with a line break, so the number of breaks is the number of that line.
    const auto lastLine = std::ranges::count(content.text(one.file), '\n');
    // The ^ ties the place to the very start of the message, so no other fault may come before it.
    EXPECT_THAT(faultsOf([&] { makeTables(content, readGeography(content), {}); }),
                ContainsRegex(fmt::format("^content/{}:{}: .*{}", one.file, lastLine, one.fault)));
  }
}

TEST(BuilderSources, NoPlaceStandsInTheOpenSea) {
  const Content content = withLine(kPlaces, "C9001 新城 town 300,150");
  // The land is planned here, without any tables. The $ at the end also rules out a second fault
  // after this one.
  EXPECT_THAT(faultsOf([&] { planLand(readGeography(content), readWays(content), readSites(content)); }),
              ContainsRegex("^content/" + kPlaces + ":[0-9]+: 300,150 lies in open water$"));
}

TEST(BuilderSources, OnlyAMovedPlaceChangesTheLand) {
  // Compares keys only and plans no land, which keeps the test quick.
  const auto keyWith = [](const std::string& line) { return landKey(withLine(kPlaces, line)).hex(); };
  const std::string key = keyWith("C9001 新城 city 100,60 level=4");
  // Another name, level and holder leave the key alone, while one cell further down changes it. A
  // key that missed the move would let an old land pass for the new one.
  EXPECT_EQ(keyWith("C9001 旧城 city 100,60 level=7 holder=Z3"), key);
  EXPECT_NE(keyWith("C9001 新城 city 100,61 level=4"), key);
}

}  // namespace
}  // namespace builder
