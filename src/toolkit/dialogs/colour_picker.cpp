#include "toolkit/dialogs/colour_picker.hpp"

#include <fmt/format.h>

#include <array>

#include "stage/put.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"

using namespace stage;

namespace {

using Colours = std::array<unsigned, 36>;
// clang-format off
constexpr Colours flagColours{
    0x003399, 0x00FF00, 0x339900, 0xFF0000, 0xFFCC00, 0x66FF00,
    0x0033CC, 0x00FF99, 0x339966, 0xFF0099, 0xFFCC66, 0x66FF99,
    0x0000FF, 0x00FFFF, 0x3399FF, 0xFF00FF, 0xFF9999, 0xFFCC00,
    0x990000, 0x99FF00, 0xCC9900, 0xFF9900, 0xFF99CC, 0xFFCC66,
    0x990099, 0x99FF66, 0xCC6666, 0xFF6633, 0x66CC99, 0xCC66CC,
    0x9900FF, 0x99FFFF, 0xCC99FF, 0xFF6666, 0x66CCFF, 0xFF99FF,
};
constexpr Colours nameColours{
    0x003300, 0x006600, 0x003366, 0x000099, 0x006633, 0x0066CC,
    0x990000, 0x990033, 0x990066, 0x993333, 0x333300, 0x3300FF,
    0xCC0000, 0x5F5F5F, 0x6666CC, 0xFF0000, 0x000000, 0xFFFFFF,
    0xFFFF00, 0xFF9900, 0x660066, 0x0000FF, 0x66FF00, 0x99FFFF,
    0xFFFFCC, 0x00FFCC, 0x66FF99, 0xFF00FF, 0x99FF00, 0x99CCCC,
    0x663300, 0xFF66FF, 0x9966FF, 0xCCCC00, 0x669966, 0xAAAAAA,
};
// clang-format on

class SetColorWin : public Window {
 public:
  SetColorWin(Palette palette, std::function<void(const std::string&)> picked)
      : Window({.layout = "dialogs/setcolor", .veil = .7, .place = small}),
        palette_(palette),
        picked_(std::move(picked)) {}

 private:
  void fill() override { text("title", palette_ == Palette::name ? "字色" : "旗色"); }

  void opened() override {
    constexpr double rim = 10;
    int number = 0;
    for (const unsigned colour : palette_ == Palette::name ? nameColours : flagColours) {
      Button& swatch = button("color" + std::to_string(++number),
                              [this, colour] { answer(picked_, fmt::format("0x{:06X}", colour)); });
      Put(swatch).rect({rim, rim, swatch.w - 2 * rim, swatch.h - 2 * rim}, colour);
    }
  }

  Palette palette_;
  std::function<void(const std::string&)> picked_;
};

}  // namespace

void pickColour(Palette palette, std::function<void(const std::string&)> picked) {
  open<SetColorWin>(global().winContainer, palette, std::move(picked));
}
