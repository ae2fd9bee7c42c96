// Leaves a file for each layout that a test has opened, in opened/ beside the program: ./check looks for those that no
// test has opened.
#include "stage/opened_layouts.hpp"

#include <gtest/gtest.h>

#include <fstream>

#include "base/platform.hpp"

namespace {

class OpenedLayouts : public testing::Environment {
  void TearDown() override {
    for (const std::string& name : stage::openedLayouts()) {
      const auto mark = applicationFolder() / "opened" / (name + ".xml");
      create_directories(mark.parent_path());
      std::ofstream(mark, std::ios::app);  // many tests end at the same time
    }
  }
};

const auto* const noted = testing::AddGlobalTestEnvironment(new OpenedLayouts);

}  // namespace
