// Leaves a file for each layout that a test has opened, in opened/ beside the program: ./check looks for those that no
// test has opened.
#include "stage/opened_layouts.hpp"

#include <gtest/gtest.h>

#include "base/files.hpp"
#include "base/platform.hpp"

namespace {

class OpenedLayouts : public testing::Environment {
  void TearDown() override {
    for (const std::string& name : stage::openedLayouts())
      EXPECT_FALSE(replaceFile(applicationFolder() / "opened" / (name + ".xml"), ""));
  }
};

const auto* const noted = testing::AddGlobalTestEnvironment(new OpenedLayouts);

}  // namespace
