/*
 * Writes small pictures into the temporary data folder, shows them on a stage without a display
 * and checks pixels, memory and callbacks. A picture appears only some time after it was asked
 * for, so a test calls `settle` or advances the clock before it looks.
 */
#include <SDL_image.h>
#include <webp/encode.h>

#include "stage/fixture.hpp"
#include "stage/multi_loader.hpp"
#include "stage/painter.hpp"

using namespace stage;
using testing::HasSubstr;

namespace {

class Pictures : public StageTest {
 protected:
  // 40 x 20: red at the left, blue at the right.
  static void writePicture(const std::string& name) {
    std::vector<Uint32> pixels(40 * 20);
    for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = i % 40 < 20 ? 0xFFFF0000 : 0xFF0000FF;
    const std::string file = (dataAssetFolder() / name).string();
    writeAsset(name, "");
    // The surface borrows the pixels, so the vector must outlive it. A row is 40 × 4 = 160 bytes.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), 40, 20, 32, 160, SDL_PIXELFORMAT_ARGB8888);
    if (name.ends_with(".png")) IMG_SavePNG(surface, file.c_str());
    if (name.ends_with(".jpg")) IMG_SaveJPG(surface, file.c_str(), 100);
    SDL_FreeSurface(surface);
    if (!name.ends_with(".webp")) return;
    uint8_t* bytes = nullptr;
    // An ARGB value lies in memory as blue, green, red, alpha on a little-endian machine, hence
    // BGRA. The encoder allocates the result, which is why it is given back with WebPFree.
    const size_t size = WebPEncodeLosslessBGRA(reinterpret_cast<uint8_t*>(pixels.data()), 40, 20, 160, &bytes);
    writeAsset(name, {reinterpret_cast<char*>(bytes), size});
    WebPFree(bytes);
  }
};

TEST_F(Pictures, EveryFormatIsFoundWithoutItsExtensionAndScaledOnEachAxis) {
  for (const std::string format : {"webp", "jpg", "png"}) {
    SCOPED_TRACE(format);
    writePicture("a-" + format + "." + format);
    // Clears the former format's picture, which `drawn` would measure too.
    layer.removeAll();
    // Only the width is given, so the height stays at 20 while the width grows five times.
    MultiLoader("a-" + format, layer, {.x = 10, .width = 200});
    settle();
    EXPECT_EQ(drawn(), (Box{10, 0, 200, 20}));
    // Five units to a pixel: 30 falls on column 4, which is red, and 190 on column 36, which is
    // blue. The margin allows for the losses of JPEG.
    EXPECT_GT(pixel(30, 10) >> 16, 240u);
    EXPECT_GT(pixel(190, 10) & 255, 240u);
  }
}

TEST_F(Pictures, OutsideTheGamesFoldersAreNotFound) {
  writePicture("own.png");
  std::filesystem::copy_file(dataAssetFolder() / "own.png", storageRoot() / "private.png");
  // Shows that the picture can be found where it belongs, so the empty answers below come from the
  // place and not from the file.
  EXPECT_NE(findPicture(dataAssetFolder() / "own"), "");
  EXPECT_EQ(findPicture(storageRoot() / "private.png"), "");
  EXPECT_EQ(findPicture(dataFolder() / "../private.png"), "");
  EXPECT_EQ(findPicture("../../private.png"), "");
}

TEST_F(Pictures, KeepTheirShapeWhenAsked) {
  writePicture("flag.webp");
  auto& picture = Put(layer).picture({0, 0, 100, 100}, "flag");
  picture.fit = Fit::contain;
  settle();
  // 40 x 20 grows 2.5 times to 100 x 50 and is centred. To cover, it grows 5 times to 200 x 100
  // and is cut to the box.
  EXPECT_EQ(drawn(), (Box{0, 25, 100, 50}));
  picture.fit = Fit::cover;
  settle();
  EXPECT_EQ(drawn(), (Box{0, 0, 100, 100}));
}

TEST_F(Pictures, ALoadCallsBackLaterWhateverBecomesOfItsFileUnlessItsHolderWasEmptied) {
  writePicture("good.png");
  writeAsset("broken.webp", "RIFF and nothing else");
  writeAsset("layouts/clip.xml", R"(<layout w="50" h="50"><panel w="50" h="50"/></layout>)");
  std::set<std::string> called;
  auto load = [&](const std::string& name, double fade = 0) -> Node& {
    // The name is captured by value because the callback runs after this function has returned.
    return MultiLoader(name, layer,
                       {.width = 100, .height = 100, .fade = fade, .done = [&called, name] { called.insert(name); }});
  };
  load("cancelled");
  // The load is dropped with its holder. A missing file does call back, as "missing" shows, so its
  // silence is due to this line.
  layer.removeAll();
  for (const char* name : {"missing", "broken"}) load(name);
  // The layout has its size at once: 50 units stretched to 100.
  EXPECT_EQ(load("layouts/clip").scaleX, 2);
  const Node& fading = load("good", 1);
  EXPECT_TRUE(called.empty());
  top.advance(500);
  // A set is sorted, so this says nothing about the order of the calls. "good" is not in it yet,
  // as its callback waits for the end of the fade.
  EXPECT_THAT(called, testing::ElementsAre("broken", "layouts/clip", "missing"));
  EXPECT_LT(fading.alpha, .5);
  top.advance(600);
  EXPECT_TRUE(called.contains("good"));
  EXPECT_EQ(fading.alpha, 1);
  EXPECT_THAT(logged(), HasSubstr("broken.webp: a broken picture"));
  EXPECT_THAT(logged(), HasSubstr("missing: no such picture"));
}

TEST_F(Pictures, AreSharedAndKeptWithinTheLimitButNeverDroppedWhileInSight) {
  writePicture("tile.png");
  constexpr size_t bytes = 100 * 100 * 4;
  for (double x : {0, 100, 200}) Put(layer).picture({x, 0, 100, 100}, "tile");
  settle();
  // Three pictures of one size share a single scaled copy.
  EXPECT_EQ(top.painter.bytes(), bytes);

  // Less than one copy takes, so whatever is not in sight has to go.
  top.painter.limit = bytes / 2;
  auto& growing = Put(layer).picture({0, 200, 100, 100}, "tile");
  for (int step = 0; step < 20; ++step) {
    ++growing.w;
    // Drawn before the copy for the new width is ready; the former one must fill the gap.
    top.render();
    ASSERT_EQ(pixel(10, 250), 0xFF0000u) << "its former size stands in";
    settle();
  }
  // All twenty widths together would take over 800,000 bytes; the limit here is 160,000.
  EXPECT_LT(top.painter.bytes(), 4 * bytes);
  EXPECT_EQ(pixel(210, 50), 0xFF0000u);
}

TEST_F(Pictures, StayWhileTheGroundOfAWindowGrows) {
  writePicture("tile.png");
  Put(layer).picture({0, 0, 100, 100}, "tile");
  settle();
  // The tile is out of sight from here on and could be dropped. The drawings of the growing ground
  // have a limit of their own and must not push it out.
  layer.removeAll();
  top.painter.drawingLimit = 1 << 20;
  auto& ground = Put(layer).skin({0, 0, 200, 200}, "card");
  for (int step = 0; step < 40; ++step) {
    ++ground.w;
    top.render();
  }
  EXPECT_LT(top.painter.bytes(), 2u << 20);
  // True only if the tile is still there in this size and fit.
  EXPECT_TRUE(top.painter.prepare("tile", {100, 100}, Fit::stretch));
}

TEST_F(Pictures, TakeEveryColourEffect) {
  writePicture("flag.png");
  Put(layer).picture({0, 0, 40, 20}, "flag");
  // Grey turns pure red into 0.299 × 255, about 76 or 0x4C. The empty effect comes last and must
  // bring back the picture's own colour.
  for (const auto& [effect, red] :
       {std::pair{Effect{Effect::flat, 0xFFCC00}, 0xFFCC00u}, {{Effect::grey}, 0x4C4C4Cu}, {{}, 0xFF0000u}}) {
    layer.effect = effect;
    settle();
    EXPECT_EQ(pixel(5, 5), red);
  }
}

}  // namespace
