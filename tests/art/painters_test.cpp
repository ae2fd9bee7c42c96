/*
 * Draws small pictures with the painters of this folder and compares their raw bytes. Words are
 * split into rows just as a painter's reader would get them, then read and painted, and the bytes
 * of the surface are compared exactly where two paintings must agree, or by their mean difference
 * where a file format or a change of pose lies between them.
 */
#include <unistd.h>

#include <fstream>

#include "art/brush/webp.hpp"
#include "art/effects/effects.hpp"
#include "art/figures/duellists.hpp"
#include "art/figures/fighter.hpp"
#include "art/icons/icon.hpp"
#include "art/likeness/likeness.hpp"
#include "art/people/portrait.hpp"
#include "art/places/city.hpp"
#include "art/scenes/scene.hpp"

namespace art {
namespace {

namespace fs = std::filesystem;

// Words part at white space, so no single word can hold a blank. The place given to the row is the
// one that a reader's error message has to begin with.
Row rowOf(const std::string& text) {
  std::istringstream words(text);
  return {{std::istream_iterator<std::string>(words), {}}, "lines.txt:7"};
}

// The view points into the surface's own memory, so it is good only as long as the picture lives.
// Cairo must be flushed before its bytes are read directly. The length counts whole strides,
// padding included.
std::string_view dotsOf(const Picture& picture) {
  cairo_surface_flush(picture.surface);
  return {reinterpret_cast<const char*>(cairo_image_surface_get_data(picture.surface)),
          static_cast<size_t>(cairo_image_surface_get_stride(picture.surface) * picture.height())};
}

// Pictures of different size count as 255 apart, the most two bytes can differ, so they fail every
// "less than" check. The casts matter where char is signed: 0xFF against 0x00 would otherwise
// differ by 1 and not by 255.
double meanDifference(const Picture& one, const Picture& other) {
  const std::string_view first = dotsOf(one), second = dotsOf(other);
  if (first.size() != second.size()) return 255;
  double sum = 0;
  for (size_t i = 0; i < first.size(); i++) sum += std::abs(uint8_t(first[i]) - uint8_t(second[i]));
  return sum / first.size();
}

TEST(Painters, TellASlipWithItsLine) {
  // Wrapping the readers in a function that returns nothing lets readers with different results
  // share one array.
  const std::pair<std::function<void(const Row&)>, std::string> slips[] = {
      {people::readPerson, "H1 male 49 noseHok=1"},
      {people::readPerson, "H1 male 49 beard=forked"},
      {icons::readRecipe, "goods 剑 sord silver red"},
      {icons::readRecipe, "goods 剑 sword silver"},
      {places::readView, "C001 level=ten"},
      {places::readView, "C001 walls=paper"}};
  for (const auto& slip : slips)
    EXPECT_THAT([&] { slip.first(rowOf(slip.second)); },
                testing::ThrowsMessage<std::runtime_error>(testing::StartsWith("lines.txt:7: ")))
        << slip.second;
}

// The builder's cache relies on it.
TEST(Painters, PaintTheSameWhateverCameBefore) {
  const scenes::Script scene{"test",
                             rowOf("picture test 300 200 time=night zoom=1.2"),
                             {rowOf("tree 60 180 pine"), rowOf("fire 100 180"), rowOf("person 200 190 helmet size=90"),
                              rowOf("person 140 190 bow old beard")}};
  const places::View view = places::readView(rowOf("town plan=lake level=3"));
  // They run once forwards and once backwards, so the last one follows itself and the first one
  // comes again after all the others. A painter that kept a colour, a seed or a brush from its
  // forerunner would give other bytes.
  const std::function<Picture()> painters[] = {
      [] { return people::paint(people::readPerson(rowOf("H1 male 49 kind ruler"))); },
      [] { return icons::paint(icons::readRecipe(rowOf("troop 战车 engine red soot chariot"))); },
      [&] { return scenes::paint(scene); },
      [&] { return places::paint(*view.layout, view.city, places::Part::all, .25); },
      [] { return effects::paint(effects::effects().front()); }};
  std::vector<Picture> first;
  for (const auto& paint : painters) first.push_back(paint());
  // Counting down inside the condition keeps the unsigned index from wrapping: with five painters
  // it runs from 4 to 0.
  for (size_t i = first.size(); i-- > 0;) EXPECT_TRUE(dotsOf(first[i]) == dotsOf(painters[i]())) << "painter " << i;
}

TEST(Painters, EveryStanceIsSeenFromEitherSide) {
  const auto sceneOf = [](const std::string& words) {
    return scenes::paint({"test", rowOf("picture test 160 160"), {rowOf("person " + words + " size=100")}});
  };
  // At 900 the person stands far outside a picture 160 wide, which leaves the bare background to
  // compare with.
  const Picture nobody = sceneOf("900 140");
  // Twenty poses in two dresses, the second turned left. A figure that is not drawn would differ
  // from the bare background by 0, and the bound asks for a mean of more than 2 out of 255.
  for (const std::string pose :
       {"stand", "bow",  "walk", "run",   "point",  "gaze",  "kneel", "weep", "kowtow", "sit",
        "raise", "work", "reap", "carry", "thrust", "shoot", "lie",   "ride", "aim",    "strike"})
    for (const char* dress : {" cap hold=scroll", " straw left hold=hoe"})
      EXPECT_GT(meanDifference(nobody, sceneOf("80 140 " + pose + dress)), 2) << pose << dress;
}

// A thread models all its figures in one clay, also where the frame cuts them off.
TEST(Painters, FiguresLeaveNoTraceInTheClay) {
  const figures::Figure rider;
  const auto paint = [&](figures::Clay& clay, double frame) {
    Picture picture(120, 90);
    drawFighter(Pen(picture), clay, rider, "fall", frame,
                {.heading = 90, .height = 30, .scale = .32, .foot = {60, 60}});
    return picture;
  };
  // This clay goes through all twelve frames while each frame also gets a fresh one. Whatever an
  // earlier frame left behind would show as a difference between the two.
  figures::Clay used(120, 90, 4);
  for (int frame = 0; frame < 12; frame++) {
    figures::Clay fresh(120, 90, 4);
    EXPECT_TRUE(dotsOf(paint(used, frame)) == dotsOf(paint(fresh, frame))) << "frame " << frame;
  }
}

TEST(Painters, AFileKeepsTheColourOfWhatIsHalfSeen) {
  // A fill of 0.3 opacity over the whole picture: colours stored with their opacity multiplied in
  // must come back from the file the same. The bound of 1 out of 255 allows for rounding.
  Picture veil(32, 32);
  Brush(Pen(veil)).fill(box({0, 0}, {32, 32}), thin(kRed, .3));
  EXPECT_LT(meanDifference(veil, decodeWebp(encodeWebp(veil))), 1);
}

TEST(Duellists, ArePaintedOnceAndAgainWhenTheirFileIsDamaged) {
  const fs::path folder = fs::path(testing::TempDir()) / ("duellists-" + std::to_string(getpid()));
  // It has to exist before the constructor runs, because the constructor is what clears it away.
  fs::create_directories(folder / "older-edition");
  const figures::Duellists duellists(folder);
  EXPECT_FALSE(fs::exists(folder / "older-edition"));

  const Picture painted = duellists.strip(duellists.figureOf("S1"), "defend", 1);
  // The first entry of the first subfolder. This finds the right file only because a single strip
  // has been painted so far.
  const fs::path file = fs::directory_iterator(fs::directory_iterator(folder)->path())->path();
  const auto written = fs::last_write_time(file);
  // A second object on the same folder has to take the strip from the file, so the time of the
  // file stays as it was. What comes back is held to a mean difference and not to equal bytes.
  const Picture kept = figures::Duellists(folder).strip(duellists.figureOf("nobody"), "defend", 1);
  EXPECT_EQ(fs::last_write_time(file), written);
  EXPECT_EQ(kept.frames, painted.frames);
  EXPECT_EQ(length(kept.foot - painted.foot), 0);
  EXPECT_LT(meanDifference(kept, painted), 2);

  // Cut to 100 bytes, the file can no longer be read as a strip. The painting is then made anew,
  // and therefore equals the first one byte for byte.
  fs::resize_file(file, 100);
  EXPECT_TRUE(dotsOf(duellists.strip(duellists.figureOf("S1"), "defend", 1)) == dotsOf(painted));
  fs::remove_all(folder);
}

TEST(Likeness, AFigureIsItsSitterInTheClothesOfTheDay) {
  const auto figureOf = [](const std::string& words) {
    // Weapon and horse are set beforehand and must survive, since the likeness decides only the
    // person and the clothes.
    return likeness::likenessOf(likeness::sitterFrom(words), figures::Figure{.weapon = "ji", .horse = "black"});
  };
  const figures::Figure fisherman = figureOf("H15");  // a straw hat, a grey beard, armour
  EXPECT_EQ(fisherman.hat + " " + fisherman.beard + " " + fisherman.dress, "straw full plates");
  EXPECT_GT(brightness(fisherman.hair()), .3);
  EXPECT_EQ(fisherman.weapon + " " + fisherman.horse, "ji black");
  EXPECT_EQ(figureOf("H4").beard, "none");
  EXPECT_EQ(figureOf(std::string("H15") + likeness::kCrowned).hat, "crown");
  EXPECT_EQ(figureOf("nobody female 40 lady steppe").people, "steppe");
}

}  // namespace
}  // namespace art
