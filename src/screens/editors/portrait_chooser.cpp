/*
 * Gets a portrait from the gallery or from a picture on disk, and shows and stores the latter. The
 * first window asks for the source; the gallery answers with an asset path, the disk with a
 * surface redrawn at 450 by 525, and each fills its own member of ChosenPortrait. That surface
 * lives in memory: putOwnPortrait draws it into a holder, and storeOwnPortrait turns it into a PNG
 * whose returned name can then serve as a path.
 */
#include "screens/editors/portrait_chooser.hpp"

#include <fmt/format.h>

#include "base/clock.hpp"
#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/lists.hpp"
#include "base/ranking.hpp"
#include "stage/painter.hpp"
#include "stage/put.hpp"
#include "stage/window.hpp"
#include "store/custom_lists.hpp"
#include "toolkit/dialogs/picture_file.hpp"
#include "toolkit/global/global.hpp"

namespace {

constexpr int portraitWidth = 450, portraitHeight = 525, mostMegabytes = 2;

// Whole and centred, with clear margins.
stage::Surface asPortrait(const stage::Surface& picture) {
  const double wide = cairo_image_surface_get_width(picture.get()),
               high = cairo_image_surface_get_height(picture.get());
  // The smaller ratio lets the whole picture fit. One of 900 by 525 gets min(0.5, 1) = 0.5,
  // becomes 450 by 262.5, and is moved down by 131.25. Small pictures are enlarged in the same
  // way.
  const double scale = std::min(portraitWidth / wide, portraitHeight / high);
  const stage::Surface portrait = stage::own(stage::newSurface(CAIRO_FORMAT_ARGB32, portraitWidth, portraitHeight));
  cairo_t* cr = cairo_create(portrait.get());
  // Translating before scaling keeps the offset in portrait pixels; the other way round it would
  // be scaled as well.
  cairo_translate(cr, (portraitWidth - wide * scale) / 2, (portraitHeight - high * scale) / 2);
  cairo_scale(cr, scale, scale);
  cairo_set_source_surface(cr, picture.get(), 0, 0);
  // This acts on the current source, so it must follow the line that sets it. Padding repeats the
  // border pixels when sampling, so the edges do not fade into transparency; the rectangle keeps
  // that padding out of the margins.
  cairo_pattern_set_extend(cairo_get_source(cr), CAIRO_EXTEND_PAD);
  cairo_rectangle(cr, 0, 0, wide, high);
  cairo_fill(cr);
  cairo_destroy(cr);
  return portrait;
}

class OwnPortrait : public stage::Piece {
 public:
  OwnPortrait(stage::Surface picture, double wide, double high) : Piece(wide, high), picture_(std::move(picture)) {}
  void paint(stage::Painter& painter, const stage::View& view) override {
    // Brings the 450 pixels of width to the width of the piece: at 225 wide and a view scale of 1
    // the factor is 0.5. The height follows the same factor.
    painter.surface(picture_.get(), view, view.scaleX * w / portraitWidth);
  }

 private:
  stage::Surface picture_;
};

class HeroImageWin : public stage::Window {
 public:
  HeroImageWin(Id culture, std::function<void(const std::string&)> chosen)
      : Window({.layout = "editors/heroimage", .veil = .8}), all_(getHeroIconList()), chosen_(std::move(chosen)) {
    putFirst(all_.rows, [culture](const HeroIconRow& row) { return row.CultureID == culture; });
  }

 private:
  // Tab numbers start at 1. The last one is passed to tabs as the upper end, so a new tab must go
  // after women and take its place there.
  enum Tab { everybody = 1, men, women };
  static constexpr int across = 9;
  static constexpr double step = 190, wide = 174, high = 203;

  void fill() override {
    tabs("tab", women, tab_, [this](int tab) {
      tab_ = tab;
      refill();
    });
    shown_ = filtered(all_.rows, [this](const HeroIconRow& row) {
      // Compares two truths, so a row whose Sex is anything but 女, even blank, falls under men.
      return tab_ == everybody || (row.Sex == Id("女")) == (tab_ == women);
    });
    const int count = int(shown_.size());
    text("count", all_.error.empty() ? fmt::format("共 {} 幅", count) : all_.error);
    // Rounds up to whole lines: 20 portraits give (20 + 8) / 9 = 3, and the last line holds
    // numbers 18 and 19. Number 19 stands in column 1, at 1 * 190 + 4 = 194.
    piece<List>("portraits").fill((count + across - 1) / across, [this, count](Node& row, int line) {
      for (int i = line * across; i < std::min(count, (line + 1) * across); ++i)
        putPortraitAt(stage::Put(row), {i % across * step + 4, 8, wide, high}, shown_[std::size_t(i)]);
    });
    button("cancel", [this] { close(); });
  }

  void putPortraitAt(const stage::Put& put, stage::Box at, const HeroIconRow& portrait) {
    put.skin(at, "sitter");
    put.framed(at, portrait.ThumbPath.text());
    // The path is copied into the handler, because shown_ is replaced when the tab changes.
    put.button(at, "figure", "", [this, path = portrait.ThumbPath.text()] { answer(chosen_, path); })
        .rename(portrait.ID.text());
  }

  Listed<HeroIconRow> all_;
  std::vector<HeroIconRow> shown_;
  std::function<void(const std::string&)> chosen_;
  int tab_ = everybody;
};

class SelectHeroIconWin : public stage::Window {
 public:
  SelectHeroIconWin(Id culture, std::function<void(const ChosenPortrait&)> chosen)
      : Window({.layout = "editors/selectheroicon", .veil = .8, .place = small}),
        culture_(culture),
        chosen_(std::move(chosen)) {}

 private:
  void fill() override {
    button("select_image", [this] {
      const auto take = [this](const std::string& path) { answer(chosen_, ChosenPortrait{path, {}}); };
      stage::open<HeroImageWin>(global().winContainer, culture_, whileOpen(take));
    });
    button("select_disk", [this] {
      const auto take = [this](const stage::Surface& file) { answer(chosen_, ChosenPortrait{"", asPortrait(file)}); };
      choosePictureFile({portraitWidth, portraitHeight}, whileOpen(take), mostMegabytes);
    });
  }

  Id culture_;
  std::function<void(const ChosenPortrait&)> chosen_;
};

}  // namespace

void openSelectHeroIcon(Id culture, std::function<void(const ChosenPortrait&)> chosen) {
  stage::open<SelectHeroIconWin>(global().winContainer, culture, std::move(chosen));
}

void putOwnPortrait(stage::Holder& holder, stage::Surface picture) {
  holder.removeAll();
  holder.make<OwnPortrait>(std::move(picture), holder.w, holder.h);
}

std::string storeOwnPortrait(const stage::Surface& picture) {
  std::string png;
  // Cairo delivers the PNG in pieces through a C callback. The lambda can serve as one because it
  // captures nothing; the string travels in the untyped pointer.
  const auto append = [](void* to, const unsigned char* bytes, unsigned size) {
    static_cast<std::string*>(to)->append(reinterpret_cast<const char*>(bytes), size);
    return CAIRO_STATUS_SUCCESS;
  };
  if (cairo_surface_write_to_png_stream(picture.get(), append, &png) != CAIRO_STATUS_SUCCESS) return "";

  const std::string stem = "images/customize/" + getFileName2RandomTime();
  std::string name = stem + ".png";
  // Counts up while a file of that name is found: after stem.png come stem-2.png, stem-3.png and
  // so on.
  for (int number = 2; !getFilePath2(name).empty(); ++number) name = fmt::format("{}-{}.png", stem, number);
  // replaceFile gives true on failure. The name returned is relative to the asset folder.
  return replaceFile(dataAssetFolder() / name, png) ? "" : name;
}
