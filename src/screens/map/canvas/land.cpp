#include "screens/map/canvas/land.hpp"

#include <csetjmp>
#include <cstdio>
#include <span>
#include <utility>
// It needs FILE and size_t declared.
#include <jpeglib.h>

#include "stage/painter.hpp"

namespace {

constexpr unsigned silk = 0xD8C193;
constexpr double largestUnpacked = 2;  // times its size: the decoder can do no more

struct Fault : jpeg_error_mgr {
  std::jmp_buf back;
};

void readLines(jpeg_decompress_struct& jpeg, cairo_surface_t* surface) {
  unsigned char* dots = cairo_image_surface_get_data(surface);
  const auto stride = size_t(cairo_image_surface_get_stride(surface));
  while (jpeg.output_scanline < jpeg.output_height) {
    JSAMPROW row = dots + jpeg.output_scanline * stride;
    jpeg_read_scanlines(&jpeg, &row, 1);
  }
  cairo_surface_mark_dirty(surface);
}

// The decoder itself scales by eighths, which costs nothing. `width` 0: as it is. nullptr: missing or broken.
cairo_surface_t* unpack(const std::string& name, double width) {
  std::FILE* file = std::fopen(name.c_str(), "rb");
  if (!file) return nullptr;
  cairo_surface_t* volatile surface = nullptr;
  jpeg_decompress_struct jpeg;
  Fault fault;
  jpeg.err = jpeg_std_error(&fault);
  fault.error_exit = [](j_common_ptr broken) { std::longjmp(static_cast<Fault*>(broken->err)->back, 1); };
  jpeg_create_decompress(&jpeg);
  if (!setjmp(fault.back)) {
    jpeg_stdio_src(&jpeg, file);
    jpeg_read_header(&jpeg, TRUE);
    jpeg.scale_denom = 8;
    jpeg.scale_num =
        width > 0 ? unsigned(std::clamp(std::round(8 * width / jpeg.image_width), 1., 8 * largestUnpacked)) : 8;
    jpeg.out_color_space = JCS_EXT_BGRX;  // as Cairo has it
    jpeg_start_decompress(&jpeg);
    surface = stage::newSurface(CAIRO_FORMAT_RGB24, int(jpeg.output_width), int(jpeg.output_height));
    readLines(jpeg, surface);
  }
  jpeg_destroy_decompress(&jpeg);
  std::fclose(file);
  return surface;
}

// Snow takes the colour out of the ground and leaves the ink: what is light turns white, what is dark only cold.
// `above` and `below` are its depth at the tile's edges, from 0 to 1.
void snowOver(cairo_surface_t* tile, double above, double below) {
  const int wide = cairo_image_surface_get_width(tile), high = cairo_image_surface_get_height(tile);
  for (int y = 0; y < high; ++y) {
    const int depth = int(std::lerp(above, below, 1. * y / high) * 256);
    for (std::uint32_t& dot : std::span(stage::pixelRow(tile, y), size_t(wide))) {
      const int red = dot >> 16 & 255, green = dot >> 8 & 255, blue = dot & 255;
      const int light = (red * 90 + green * 140 + blue * 26) >> 8;
      const int white = std::min(246, light + (light >> 2)), cover = depth * (70 + (light * 5 >> 3)) >> 8;
      const auto under = [cover](int ground, int snow) {
        return std::uint32_t(ground + ((snow - ground) * cover >> 8));
      };
      dot = under(red, white * 250 >> 8) << 16 | under(green, white) << 8 | under(blue, white + 6);
    }
  }
  cairo_surface_mark_dirty(tile);
}

Artwork tileArtwork(const Land& land, int index, double scale, bool winter) {
  const std::string file = size_t(index) < land.tiles.size() ? land.tiles[size_t(index)] : "";
  const stage::Box box{0, 0, land.tileWidth * scale, land.tileHeight * scale};
  const double top = 1. * (index / land.columns) * land.tileHeight;
  const double above = winter ? snowAt(land, top) : 0, below = winter ? snowAt(land, top + land.tileHeight) : 0;
  const auto draw = [file, box, above, below](int) {
    cairo_surface_t* tile = unpack(file, box.w);
    if (tile && above > 0) snowOver(tile, above, below);
    return tile ? tile : stage::newSurface(CAIRO_FORMAT_RGB24, 1, 1);  // one dot: do not ask again
  };
  return {.key = fmt::format("{} {}@{}", file, above, std::min(scale, largestUnpacked)),
          .draw = draw,
          .box = box,
          .scale = scale};
}

int widthOf(const Print& print) { return print ? cairo_image_surface_get_width(print.get()) : 0; }

class Tile : public Sprite {
 public:
  Tile(Album& album, Print inSmall, double landWidth)
      : Sprite(album), inSmall_(std::move(inSmall)), landWidth_(landWidth) {}

  // Every tile fills just its own dots, so that no seam opens while the zoom changes.
  void paint(stage::Painter& painter, const stage::View& view) override {
    const stage::Box size = own();
    stage::View within = view;
    within.clip = view.clip.cut({view.x, view.y, size.w * view.scaleX, size.h * view.scaleY});
    if (within.clip.empty()) return;
    // Smoothing a whole screen takes most of a frame, and nobody sees it in motion or on dots this fine.
    const bool plain = isZooming(view) || view.scaleX > largestUnpacked;
    const bool smooth = std::exchange(painter.smooth, painter.smooth && !plain);
    if (const Print shown = print(); widthOf(shown) > 1) {
      const double wide = size.w * view.scaleX, overlap = wide == widthOf(shown) ? 0 : 1;
      painter.surface(shown.get(), within, (wide + overlap) / widthOf(shown));
    } else if (inSmall_) {
      const double stretch = landWidth_ * view.scaleX / widthOf(inSmall_);
      painter.surface(inSmall_.get(), within.moved(-x * view.scaleX, -y * view.scaleY), stretch);
    } else {
      painter.fill(within.clip, silk, within);
    }
    painter.smooth = smooth;
  }

 private:
  Print inSmall_;
  double landWidth_;
};

}  // namespace

double snowAt(const Land& land, double y) {
  constexpr double deepUntil = .42, bareFrom = .56;  // of the land's height
  return std::clamp((bareFrom - y / land.height()) / (bareFrom - deepUntil), 0., 1.);
}

std::vector<MapLayer::Item> tilesOf(const Land& land, double scale, bool winter) {
  std::vector<MapLayer::Item> all;
  const stage::Box reach{0, 0, 1. * land.tileWidth, 1. * land.tileHeight};
  for (int index = 0; index < land.columns * land.rows; ++index)
    all.push_back({.id = Id(std::to_string(index)),
                   .x = index % land.columns * reach.w,
                   .y = index / land.columns * reach.h,
                   .reach = reach,
                   .artwork = [&land, index, scale, winter] { return tileArtwork(land, index, scale, winter); }});
  return all;
}

MapLayer::MakeSprite tileSprites(const Land& land, Album& album) {
  const Print inSmall(unpack(land.inSmall, 0), cairo_surface_destroy);
  return [&album, inSmall, width = land.width()] { return std::make_shared<Tile>(album, inSmall, width); };
}
