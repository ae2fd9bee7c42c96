// Every script of tests/plays/ is a test: the real game, from an empty data folder.
#include <gtest/gtest.h>

#include <fstream>

#include "screens/start/play.hpp"
#include "stage/type.hpp"

namespace {

namespace fs = std::filesystem;

std::vector<std::string> scripts() {
  std::vector<std::string> names;
  std::error_code none;  // a suite without cases fails
  for (const auto& entry : fs::directory_iterator("tests/plays", none))
    if (entry.path().extension() == ".txt") names.push_back(entry.path().stem().string());
  std::ranges::sort(names);
  return names;
}

class Script : public testing::TestWithParam<std::string> {};

TEST_P(Script, PlaysToItsEnd) {
  const std::string file = "tests/plays/" + GetParam() + ".txt";
  const int holesBefore = stage::type::missingGlyphs();
  const TemporaryFolder data;
  Play play({.storageRoot = data.path()});
  std::ifstream script(file);
  EXPECT_TRUE(play.driver.play(script, file)) << play.driver.why();
  EXPECT_EQ(stage::type::missingGlyphs(), holesBefore) << "a character that no font has";
}

INSTANTIATE_TEST_SUITE_P(Plays, Script, testing::ValuesIn(scripts()), [](const auto& script) {
  std::string name = script.param;
  std::ranges::replace(name, '-', '_');
  return name;
});

}  // namespace
