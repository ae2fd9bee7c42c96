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

// How deep a winter's snow lies so far down the map: 1 in the north, 0 in the south.
double snowAt(const Land& land, double y) {
  constexpr double deepUntil = .42, bareFrom = .56;  // of the land's height
  return std::clamp((bareFrom - y / land.height()) / (bareFrom - deepUntil), 0., 1.);
}

// The same for the colours of the other seasons.
double seasonsAt(const Land& land, double y) {
  constexpr double strongUntil = .62, faintFrom = .86;
  return std::clamp((faintFrom - y / land.height()) / (faintFrom - strongUntil), 0., 1.);
}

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

struct Strength {  // of a season at a tile's edges, from 0 to 1
  double above = 0, below = 0;
  int at(double down) const { return int(std::lerp(above, below, down) * 256); }
};

// Snow takes the colour out of the ground and leaves the ink: what is light turns white, what is dark only cold.
void snowOver(cairo_surface_t* tile, Strength snow) {
  const int wide = cairo_image_surface_get_width(tile), high = cairo_image_surface_get_height(tile);
  for (int y = 0; y < high; ++y) {
    const int depth = snow.at(1. * y / high);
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

struct Dye {  // 64ths of a dot's lightness
  int red, green, blue;
};

// What the season makes of the fields, and of a tree by its kind, 0 to 7; null for what stays green.
const Dye* dyeOf(art::map::Season season, bool isField, int tree) {
  static constexpr Dye wheat{79, 68, 41}, gold{112, 76, 30}, russet{106, 52, 32}, blossom{132, 98, 92},
      twigs{84, 62, 45};
  const bool autumn = season == art::map::Season::autumn;
  if (isField) return autumn ? &wheat : nullptr;
  if (season == art::map::Season::spring) return tree <= 2 ? &blossom : nullptr;
  return !autumn ? &twigs : tree < 4 ? &russet : &gold;
}

// Leaves and fields are the only warm greens of the painting: its mountains are of blue and green stone, and stay cool
// where they fade into the silk. So these dots turn: in autumn to gold and russet, in winter the trees to bare twigs, in
// spring some of them to blossom.
// `width`: of the tile, in map points.
void turnLeaves(cairo_surface_t* tile, art::map::Season season, double width, Strength leaves) {
  constexpr double treeSide = 26;
  constexpr int darkestField = 150;
  const int wide = cairo_image_surface_get_width(tile), high = cairo_image_surface_get_height(tile);
  const double cell = treeSide * wide / width;
  for (int y = 0; y < high; ++y) {
    const int strength = leaves.at(1. * y / high);
    std::uint32_t* row = stage::pixelRow(tile, y);
    for (int x = 0; x < wide; ++x) {
      const int red = row[x] >> 16 & 255, green = row[x] >> 8 & 255, blue = row[x] & 255;
      const bool isField = green > darkestField;
      const int greenness = green - red + (isField ? 16 : -2), yellowness = red - blue - (isField ? 54 : 28);
      if (greenness <= 0 || yellowness <= 0) continue;
      const int tree = (unsigned(x / cell) * 73856093 ^ unsigned(y / cell) * 19349663) >> 7 & 7;
      const Dye* dye = dyeOf(season, isField, tree);
      if (!dye) continue;
      const int cover = std::min(2 * greenness, 16) * std::min(2 * yellowness, 16) * strength >> 8;
      const int light = (red + 2 * green + blue) >> 2;
      const auto turned = [&](int now, int share) {
        return std::uint32_t(now + ((std::min(250, light * share >> 6) - now) * cover >> 8));
      };
      row[x] = turned(red, dye->red) << 16 | turned(green, dye->green) << 8 | turned(blue, dye->blue);
    }
  }
  cairo_surface_mark_dirty(tile);
}

Artwork tileArtwork(const Land& land, int index, double scale, art::map::Season season) {
  const std::string file = size_t(index) < land.tiles.size() ? land.tiles[size_t(index)] : "";
  const stage::Box box{0, 0, land.tileWidth * scale, land.tileHeight * scale};
  const double top = 1. * (index / land.columns) * land.tileHeight;
  const double bottom = top + land.tileHeight;
  const bool turns = season != art::map::Season::summer, snows = season == art::map::Season::winter;
  const Strength leaves = turns ? Strength{seasonsAt(land, top), seasonsAt(land, bottom)} : Strength();
  const Strength snow = snows ? Strength{snowAt(land, top), snowAt(land, bottom)} : Strength();
  const auto draw = [file, box, season, width = land.tileWidth, leaves, snow](int) {
    cairo_surface_t* tile = unpack(file, box.w);
    if (tile && leaves.above > 0) turnLeaves(tile, season, width, leaves);
    if (tile && snow.above > 0) snowOver(tile, snow);
    return tile ? tile : stage::newSurface(CAIRO_FORMAT_RGB24, 1, 1);  // one dot: do not ask again
  };
  return {.key = fmt::format("{} {} {}@{}", file, int(season), leaves.above, std::min(scale, largestUnpacked)),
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

art::map::Season seasonAt(const Land& land, double y, Date date) {
  const auto season = art::map::Season(date.season() - 1);
  const bool shows = season == art::map::Season::winter ? snowAt(land, y) > .5 : seasonsAt(land, y) > .5;
  return shows ? season : art::map::Season::summer;
}

std::vector<MapLayer::Item> tilesOf(const Land& land, double scale, art::map::Season season) {
  std::vector<MapLayer::Item> all;
  const stage::Box reach{0, 0, 1. * land.tileWidth, 1. * land.tileHeight};
  for (int index = 0; index < land.columns * land.rows; ++index)
    all.push_back({.id = Id(std::to_string(index)),
                   .x = index % land.columns * reach.w,
                   .y = index / land.columns * reach.h,
                   .reach = reach,
                   .artwork = [&land, index, scale, season] { return tileArtwork(land, index, scale, season); }});
  return all;
}

MapLayer::MakeSprite tileSprites(const Land& land, Album& album) {
  const Print inSmall(unpack(land.inSmall, 0), cairo_surface_destroy);
  return [&album, inSmall, width = land.width()] { return std::make_shared<Tile>(album, inSmall, width); };
}
