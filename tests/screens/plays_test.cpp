// Every script of tests/plays/ is a test: the real game, from an empty data folder.
// One whose first line is "# sizes: 1280x800 1920x1080" is a test at each of these.
#include <gtest/gtest.h>

#include <fstream>

#include "base/text.hpp"
#include "screens/start/play.hpp"
#include "stage/type.hpp"

namespace {

namespace fs = std::filesystem;

struct Showing {
  std::string script, size;  // no size: the usual one
  auto operator<=>(const Showing&) const = default;
  friend void PrintTo(const Showing& showing, std::ostream* out) { *out << showing.script; }
};

std::vector<std::string> sizesOf(const fs::path& script) {
  const std::string mark = "# sizes: ";
  std::string line;
  std::getline(std::ifstream(script), line);
  return line.starts_with(mark) ? split(line.substr(mark.size()), ' ') : std::vector<std::string>{""};
}

std::vector<Showing> scripts() {
  std::vector<Showing> showings;
  std::error_code none;  // a suite without cases fails
  for (const auto& entry : fs::directory_iterator("tests/plays", none))
    if (entry.path().extension() == ".txt")
      for (const std::string& size : sizesOf(entry.path())) showings.push_back({entry.path().stem().string(), size});
  std::ranges::sort(showings);
  return showings;
}

class Script : public testing::TestWithParam<Showing> {};

TEST_P(Script, PlaysToItsEnd) {
  const std::string file = "tests/plays/" + GetParam().script + ".txt";
  const int holesBefore = stage::type::missingGlyphs();
  const TemporaryFolder data;
  Play play({.storageRoot = data.path()}, stage::parseSize(GetParam().size.empty() ? "1920x1080" : GetParam().size));
  std::ifstream script(file);
  EXPECT_TRUE(play.driver.play(script, file)) << play.driver.why();
  EXPECT_EQ(stage::type::missingGlyphs(), holesBefore) << "a character that no font has";
}

INSTANTIATE_TEST_SUITE_P(Plays, Script, testing::ValuesIn(scripts()), [](const auto& script) {
  std::string name = script.param.script + (script.param.size.empty() ? "" : "_" + script.param.size);
  std::ranges::replace(name, '-', '_');
  return name;
});

}  // namespace
