/*
 * Tests the painting of land and the map of districts on a small invented island, without stored
 * pictures to compare with. Distances are checked against a plain search, painted tiles by the
 * colour of their dots and against each other, and the realm map by files that the test writes and
 * removes.
 */
#include <unistd.h>

#include <fstream>

#include "art/land/map_painter.hpp"
#include "art/realm/districts.hpp"
#include "art/realm/realm_map.hpp"

namespace art {
namespace {

constexpr P kWestTown{5000, 5000}, kEastTown{6400, 5000};

// An island with a range across it, a river, and two towns in the heart of the range with a road between them.
MapPainter island() {
  Geography geography{.coasts = {box({4000, 4000}, {7000, 6000})},
                      .rivers = {{"", 2, false, false, resample({{4200, 5500}, {7100, 5300}}, 200)}},
                      .ranges = {{"", 400, 1, false, {{4200, 5000}, {6800, 5000}}}},
                      .rain = {{{100, 40}, .8}},
                      .metres = Field(2, 2, 1)};
  LandUse use{.settlements = {{kWestTown}, {kEastTown}},
              .roads = {resample({kWestTown, kEastTown}, 22)},
              .closed = sampled(64, [](P point) { return std::abs(point.y - 5000) < 400; }),
              .walls = Field(64)};
  return {geography, use};
}

std::uint32_t dotOf(const Picture& picture, int x, int y) {
  // Counts in dots of 32 bits and takes rows to follow each other without padding. x and y must
  // lie within the picture.
  return reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(picture.surface))[y * picture.width() + x];
}

TEST(LandFields, MeasureTrueDistances) {
  Field marks(40, 30, 10);
  const P spots[] = {{3, 4}, {30, 5}, {12, 29}};
  for (P spot : spots) marks(int(spot.x), int(spot.y)) = 1;
  const Field distance = distanceTo(marks);
  for (int y = 0; y < marks.rows; y++)
    for (int x = 0; x < marks.columns; x++) {
      // The field has cells of 10, so lengths between cells are multiplied by 10: from (0, 0) to
      // the mark at (3, 4) it is 50, where counting steps along the axes would give 70.
      double nearest = HUGE_VAL;
      for (P spot : spots) nearest = std::min(nearest, 10 * length(spot - P{1. * x, 1. * y}));
      ASSERT_NEAR(distance(x, y), nearest, .01) << x << "," << y;
    }
}

TEST(MapPainting, LeavesTownsAndRoadsFreeAndHasNoSeams) {
  const MapPainter painter = island();
  // Peaks are blue and green; all ground is warm.
  const auto rockAround = [&](P middle, int side) {
    // tile() takes the upper left corner, so half the side is taken off to put middle in the
    // centre.
    const Picture piece = painter.tile(middle - P{side / 2., side / 2.}, side);
    int rock = 0;
    for (int i = 0; i < side * side; i++) {
      const Colour colour = rgb(dotOf(piece, i % side, i / side));
      rock += colour.b > colour.r;
    }
    return double(rock) / (side * side);
  };
  // Shows that the range is painted with rock at all; without this the zeros below would prove
  // nothing.
  EXPECT_GT(rockAround({5700, 4800}, 256), .25);
  EXPECT_EQ(rockAround(kWestTown, 56), 0);
  EXPECT_EQ(rockAround(kEastTown, 56), 0);
  for (P point : resample(painter.landscape.roads[0], 12)) EXPECT_EQ(rockAround(point, 6), 0);

  // Both tiles end at (7168, 5632), and the smaller starts 256 further right and down. Its dot (0,
  // 0) must therefore match (256, 256) of the larger.
  const Picture whole = painter.tile({6400, 4864}, 768), corner = painter.tile({6656, 5120}, 512);
  int different = 0;
  for (int i = 0; i < 512 * 512; i++) {
    const double here = brightness(rgb(dotOf(corner, i % 512, i / 512)));
    different += std::abs(here - brightness(rgb(dotOf(whole, 256 + i % 512, 256 + i / 512)))) > .03;
  }
  EXPECT_LT(different, 20);  // a curve that the rim cuts may be smoothed a little differently
}

TEST(RealmMapTest, FindsAndColoursTheDistricts) {
  // The process number keeps test runs at the same time from sharing files.
  const auto name = std::filesystem::temp_directory_path() / ("kaldora-realm-" + std::to_string(getpid()));
  const std::string picture = name.string() + ".jpg", numbers = name.string() + ".png", ids = name.string() + ".txt";
  // The numbers 1 and 2 stand for the first and second line of the list of names written below.
  cairo_surface_write_to_png(drawDistricts(island().landscape, {{kWestTown, 1}, {kEastTown, 2}}).surface,
                             numbers.c_str());
  // One name for two districts must be refused. The unnamed stream closes at the end of the
  // statement, so the file is complete before it is read.
  std::ofstream(ids) << "C1\n";
  EXPECT_THROW(RealmMap{picture}, std::runtime_error);
  std::ofstream(ids) << "C1\nC2\n";
  const RealmMap map(picture);
  // The loaded map must answer without its files, while loading it again must fail.
  std::filesystem::remove(numbers);
  std::filesystem::remove(ids);
  EXPECT_THROW(RealmMap{picture}, std::runtime_error);

  EXPECT_EQ(map.cityAt(kWestTown + P{-300, 200}), "C1");
  // x is 6980 here, just inside the coast at 7000; the next one, at 7020, is just outside.
  EXPECT_EQ(map.cityAt(kEastTown + P{580, 0}), "C2");
  EXPECT_EQ(map.cityAt(kEastTown + P{620, 0}), "");  // the sea
  EXPECT_EQ(map.cityAt({-5, 1e9}), "");
  EXPECT_EQ(map.boundsOf({"C2"})->opposite.x, 7000);
  EXPECT_FALSE(map.boundsOf({"C3"}));

  const Picture washes = map.washes({{4000, 4000}, {8000, 6000}}, 400, [](const std::string& city) {
    return RealmMap::Dye{city == "C1" ? "Z1" : "", {1, 0, 0}};
  });
  // 4000 by 2000 drawn 400 wide makes 10 units to a dot, hence a height of 200. Dot (100, 100) is
  // then the western town and (240, 100) the eastern one, which must stay wholly clear.
  ASSERT_EQ(washes.height(), 200);
  EXPECT_GT(rgb(dotOf(washes, 100, 100)).r, .3);
  EXPECT_EQ(dotOf(washes, 240, 100), 0u);
}

}  // namespace
}  // namespace art
