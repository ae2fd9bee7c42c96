#pragma once
#include <gmock/gmock.h>

#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/temporary_folder.hpp"
#include "stage/driver.hpp"
#include "stage/put.hpp"

// A stage without a display, over a data folder into which a test may write assets of its own.
class StageTest : public testing::Test {
 protected:
  static constexpr int width = 1024, height = 600;  // a unit of a window is half a pixel
  TemporaryFolder data;
  stage::Headless host{{width, height}};
  stage::Stage& top = host.stage();
  stage::Node& layer = top.make<stage::Node>();
  stage::Driver driver{host};

  StageTest() { setStorageRoot(data.path()); }

  void settle() { driver.settle(); }
  static void writeAsset(const std::string& name, std::string_view bytes) {
    ASSERT_FALSE(replaceFile(dataAssetFolder() / name, bytes));
  }
  static std::string logged() { return readFile(logFile()).value_or(""); }

  unsigned pixel(int x, int y) const {
    cairo_surface_flush(host.frame());
    return stage::pixelRow(host.frame(), y)[x] & 0xFFFFFF;
  }
  // The first and the last column and row on which anything is drawn.
  stage::Box drawn() const {
    stage::Box all;
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x)
        if (pixel(x, y)) all = all.joined({double(x), double(y), 1, 1});
    return all;
  }
};
