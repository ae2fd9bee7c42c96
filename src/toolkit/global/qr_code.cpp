/*
 * Draws a text as a QR code into a Cairo surface, pixel by pixel.
 */
#include "toolkit/global/qr_code.hpp"

#include <qrencode.h>

stage::Surface makeQRCode(const std::string& text, int size) {
  constexpr int quietModules = 4, widestBorder = 10, strip = 5;
  constexpr unsigned black = 0xFF000000, white = 0xFFFFFFFF, grey = 0xFF808080;
  if (text.empty()) return nullptr;
  // Version 0 lets the library choose the smallest code that fits.
  const std::unique_ptr<QRcode, decltype(&QRcode_free)> code(QRcode_encodeString8bit(text.c_str(), 0, QR_ECLEVEL_L),
                                                             QRcode_free);
  // Whole pixels only. For 21 modules and size 200: 200 / 29 gives 6, the symbol is 126 wide, the
  // border 10 and the side 146.
  const int module = code ? size / (code->width + 2 * quietModules) : 0;  // pixels
  if (module <= 0) return nullptr;
  const int symbol = module * code->width;
  const int border = std::min(widestBorder, (size - symbol) / 2);
  const int side = symbol + 2 * border;
  auto isDark = [&](int x, int y) {
    if (x < 0 || y < 0 || x >= symbol || y >= symbol) return false;
    // The lowest bit of a module's byte is its colour; the others are flags.
    return (code->data[y / module * code->width + x / module] & 1) != 0;
  };
  stage::Surface picture = stage::own(stage::newSurface(CAIRO_FORMAT_RGB24, side + strip, side));
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side + strip; ++x)
      stage::pixelRow(picture.get(), y)[x] = x >= side ? grey : isDark(x - border, y - border) ? black : white;
  cairo_surface_mark_dirty(picture.get());
  return picture;
}
