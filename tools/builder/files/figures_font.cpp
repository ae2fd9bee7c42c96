/*
 * Cuts the figures and a few signs out of one typeface and writes them as a small TrueType font,
 * returned as a string of bytes. FreeType walks each outline and hands its pieces to a Glyph,
 * which enlarges, lowers and rounds the points and turns cubic curves into quadratic ones. The
 * table functions then write the glyphs and their measures, and joinTables puts the directory
 * before them. Glyph 0 is empty and the others follow the order of kCharacters; the outlines,
 * widths and character map all depend on that numbering.
 */
#include "builder/files/figures_font.hpp"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <bit>
#include <cmath>
#include <complex>
#include <map>
#include <stdexcept>
#include <vector>

namespace builder {
namespace {

// The place in this string plus one is the glyph number: the space is glyph 1 and 0 is glyph 8.
// The map's groups must ascend, and the OS/2 table takes the first and last character as its
// range.
constexpr std::string_view kCharacters = " %+,-./0123456789:";  // in the order of their codes
constexpr double kEnlarged = 1.15;
constexpr double kLowered = 34;  // Chinese characters reach below the line
constexpr int kIdeographicLine = -120;

class Face {
 public:
  explicit Face(const std::filesystem::path& file) {
    FT_Init_FreeType(&library);
    if (FT_New_Face(library, file.c_str(), 0, &face) == 0) return;
    // A constructor that throws gets no destructor call, so the library is released here.
    // Releasing it also frees any face opened from it, which is why the destructor does no more.
    FT_Done_FreeType(library);
    throw std::runtime_error(file.string() + ": not a typeface");
  }
  // A copy would release the same library twice.
  Face(const Face&) = delete;
  ~Face() { FT_Done_FreeType(library); }
  operator FT_Face() const { return face; }
  FT_Face operator->() const { return face; }

 private:
  FT_Library library = nullptr;
  FT_Face face = nullptr;
};

using Spot = std::complex<double>;
struct Point {
  int x, y;
  bool onCurve;
};
struct Box {
  int left = 0, bottom = 0, right = 0, top = 0;
};

// The contours hold finished, rounded coordinates, while pen stays in those of the source, because
// addCubic needs the unrounded start of its curve. A space has an advance but no contours.
struct Glyph {
  std::vector<std::vector<Point>> contours;
  int advance = 0;
  Spot pen;

  // A contour must have been opened before. The point 100, 200 becomes 115, 196: enlarged to 115,
  // 230, then lowered by 34.
  void add(Spot at, bool onCurve) {
    const int x = std::lround(at.real() * kEnlarged);
    const int y = std::lround(at.imag() * kEnlarged - kLowered);
    contours.back().push_back({x, y, onCurve});
    pen = at;
  }
  // TrueType knows only quadratic curves: four of them follow a cubic one closer than a unit.
  void addCubic(Spot first, Spot second, Spot end) {
    constexpr int kPieces = 4;
    // Copied, because add moves the pen while the pieces are still being computed.
    const Spot start = pen;
    const auto at = [&](double t) {
      const double u = 1 - t;
      return u * u * u * start + 3 * u * u * t * first + 3 * u * t * t * second + t * t * t * end;
    };
    for (int i = 0; i < kPieces; i++) {
      const Spot from = at(1. * i / kPieces), middle = at((i + .5) / kPieces), to = at((i + 1.) / kPieces);
      // This control point makes the quadratic curve pass through the cubic's own middle. With
      // from 0, middle 3 and to 4 it is 4, and (0 + 2 * 4 + 4) / 4 gives 3 again.
      add(2. * middle - (from + to) / 2., false);
      add(to, true);
    }
  }
  // Control points count too, so the box can reach beyond the drawn curve. A glyph without
  // contours has a box of zeros.
  Box box() const {
    if (contours.empty()) return {};
    const Point& first = contours[0][0];
    Box box{first.x, first.y, first.x, first.y};
    for (const auto& contour : contours)
      for (const Point& p : contour)
        box = {std::min(box.left, p.x), std::min(box.bottom, p.y), std::max(box.right, p.x), std::max(box.top, p.y)};
    return box;
  }
};

Spot spotOf(const FT_Vector* vector) { return Spot(vector->x, vector->y); }

Glyph cutGlyph(const Face& face, char character) {
  // Without scaling, the coordinates come in the font's own units, which the new font keeps as its
  // em.
  if (FT_Load_Char(face, character, FT_LOAD_NO_SCALE)) throw std::runtime_error("the figures cannot be read");
  FT_Outline_Funcs follow = {};
  follow.move_to = [](const FT_Vector* to, void* glyph) {
    static_cast<Glyph*>(glyph)->contours.emplace_back();
    static_cast<Glyph*>(glyph)->add(spotOf(to), true);
    return 0;
  };
  follow.line_to = [](const FT_Vector* to, void* glyph) {
    static_cast<Glyph*>(glyph)->add(spotOf(to), true);
    return 0;
  };
  follow.conic_to = [](const FT_Vector* control, const FT_Vector* to, void* glyph) {
    static_cast<Glyph*>(glyph)->add(spotOf(control), false);
    static_cast<Glyph*>(glyph)->add(spotOf(to), true);
    return 0;
  };
  follow.cubic_to = [](const FT_Vector* first, const FT_Vector* second, const FT_Vector* to, void* glyph) {
    static_cast<Glyph*>(glyph)->addCubic(spotOf(first), spotOf(second), spotOf(to));
    return 0;
  };
  FT_Outline& outline = face->glyph->outline;
  // TrueType outlines run the opposite way round from PostScript ones. Reversing keeps the equal
  // first and last points at the ends, so the doubled one can still be dropped afterwards.
  const bool reversed = FT_Outline_Get_Orientation(&outline) != FT_ORIENTATION_TRUETYPE;
  Glyph glyph;
  if (FT_Outline_Decompose(&outline, &follow, &glyph)) throw std::runtime_error("a figure's outline is broken");
  for (auto& contour : glyph.contours) {
    if (reversed) std::ranges::reverse(contour);
    contour.pop_back();  // it ends where it began
  }
  glyph.advance = std::lround(face->glyph->metrics.horiAdvance * kEnlarged);
  return glyph;
}

// The file is made of 16-bit numbers, high byte first.
std::string shorts(std::initializer_list<long> numbers) {
  std::string bytes;
  for (long number : numbers) bytes += {static_cast<char>(number >> 8), static_cast<char>(number)};
  return bytes;
}
std::string longOf(long number) { return shorts({number >> 16, number}); }
std::string zeros(size_t bytes) { return std::string(bytes, '\0'); }
// Signed, because a size_t in the braces of shorts would be a narrowing conversion, which does not
// compile.
long sizeOf(const auto& things) { return static_cast<long>(things.size()); }

std::string outlineBytes(const Glyph& glyph) {
  if (glyph.contours.empty()) return "";
  std::string ends, flags, across, up;
  // Not reset between contours: the first point of a contour is stored as its distance from the
  // last point of the one before.
  Point last{};
  for (const auto& contour : glyph.contours) {
    for (const Point& point : contour) {
      flags += static_cast<char>(point.onCurve);
      across += shorts({point.x - last.x});
      up += shorts({point.y - last.y});
      last = point;
    }
    // The flags run on over the contours, so this is the index of the contour's last point:
    // contours of 4 and 3 points give 3 and 6.
    ends += shorts({sizeOf(flags) - 1});
  }
  const Box box = glyph.box();
  const std::string bytes = shorts({sizeOf(glyph.contours), box.left, box.bottom, box.right, box.top}) + ends +
                            shorts({0}) + flags + across + up;
  // Padded to an even length, because the offsets in loca are stored halved.
  return bytes + zeros(bytes.size() % 2);
}

// Format 12 for all of Unicode, a group a character. Glyph 0 is the missing one.
std::string characterMap() {
  std::string groups;
  long glyph = 1;
  for (char character : kCharacters) groups += longOf(character) + longOf(character) + longOf(glyph++);
  return shorts({0, 1, 3, 10}) + longOf(12) + shorts({12, 0}) + longOf(16 + sizeOf(groups)) + longOf(0) +
         longOf(sizeOf(kCharacters)) + groups;
}

std::string nameTable() {
  const std::map<long, std::string> names = {{1, "Figures"}, {2, "Regular"}, {4, "Figures"}, {6, "Figures"}};
  std::string records, texts;
  for (const auto& [kind, name] : names) {
    // Letters take two bytes, so "Figures" has length 14 and the next text starts 14 further on.
    // The map keeps the records sorted by kind.
    records += shorts({3, 1, 0x409, kind, 2 * sizeOf(name), sizeOf(texts)});
    for (char letter : name) texts += shorts({letter});
  }
  return shorts({0, sizeOf(names), 6 + sizeOf(records)}) + records + texts;
}

// Without it Pango thinks that the two faces stand on different lines, and lowers the characters after a figure.
std::string baselineTable() {
  const auto script = [](long usual) { return shorts({6, 0, 0, usual, 2, 8, 12, 1, kIdeographicLine, 1, 0}); };
  // The list takes 2 bytes for its count and 6 for each of three scripts, 20 in all, and a script
  // block takes 22. So DFLT and latn point to 20, where romn is the usual line, and hani to 42,
  // where it is ideo.
  const long list = 2 + 3 * 6, size = sizeOf(script(0));
  return shorts({1, 0, 8, 0}) + shorts({4, 14}) + shorts({2}) + "ideoromn" + shorts({3}) + "DFLT" + shorts({list}) +
         "hani" + shorts({list + size}) + "latn" + shorts({list}) + script(1) + script(0);
}

long checksum(const std::string& padded) {
  uint32_t sum = 0;
  // Adds up 32-bit words, high byte first, and lets the sum wrap. The text must already be padded
  // to a multiple of four.
  for (size_t i = 0; i < padded.size(); i++) sum += uint32_t{static_cast<uint8_t>(padded[i])} << (24 - i % 4 * 8);
  return sum;
}

std::string joinTables(const std::map<std::string, std::string>& tables) {
  // For the eleven tables made here, searched is 8, and the header gets 128, 3 and 48.
  const long count = sizeOf(tables), searched = std::bit_floor(tables.size());
  std::string directory =
      shorts({1, 0, count, searched * 16, std::countr_zero(std::bit_floor(tables.size())), (count - searched) * 16});
  std::string bodies;
  for (const auto& [tag, table] : tables) {
    // The negated size wraps, so the remainder is what is missing: 10 bytes get 2 more. The
    // directory still records the length without padding.
    const std::string padded = table + zeros(-table.size() % 4);
    directory += tag + longOf(checksum(padded)) + longOf(12 + 16 * count + sizeOf(bodies)) + longOf(sizeOf(table));
    bodies += padded;
  }
  return directory + bodies;
}

}  // namespace

std::string cutFiguresFont(const std::filesystem::path& source, const std::filesystem::path& textFace) {
  const Face figures(source), text(textFace);
  const long em = figures->units_per_EM;
  // The line height comes from the text face, converted to the em of the figures, so that both
  // give lines of equal height. An ascender of 880 in 1000 becomes 1802 in an em of 2048.
  const long up = std::lround(1. * text->ascender * em / text->units_per_EM);
  const long down = std::lround(1. * text->descender * em / text->units_per_EM);

  std::vector<Glyph> glyphs(1);
  for (char character : kCharacters) glyphs.push_back(cutGlyph(figures, character));
  std::map<std::string, std::string> tables;
  for (const Glyph& glyph : glyphs) {
    // The offset must be taken before the outline is added, as it marks the glyph's start. An
    // empty glyph leaves two equal offsets.
    tables["loca"] += shorts({sizeOf(tables["glyf"]) / 2});
    tables["glyf"] += outlineBytes(glyph);
    tables["hmtx"] += shorts({glyph.advance, glyph.box().left});
  }
  // One entry more than there are glyphs, to mark where the last one ends.
  tables["loca"] += shorts({sizeOf(tables["glyf"]) / 2});

  // The limits on points and contours are declared, not counted, so a source face with more
  // complex figures needs larger ones.
  constexpr long kMostPoints = 1000, kMostContours = 8, kRegular = 400, kMagic = 0x5F0F3CF5;
  // The next to last 0 announces halved 16-bit offsets in loca, and must change together with the
  // loop above.
  tables["head"] = shorts({1, 0, 1, 0, 0, 0}) + longOf(kMagic) + shorts({3, em}) + zeros(16) +
                   shorts({0, down, em, up, 0, 8, 2, 0, 0});
  tables["hhea"] = shorts({1, 0, up, down, 0, em, 0, 0, em, 1}) + zeros(14) + shorts({sizeOf(glyphs)});
  tables["maxp"] = shorts({1, 0, sizeOf(glyphs), kMostPoints, kMostContours, 0, 0, 2}) + zeros(16);
  // The descent is given twice, first negative as a position and at the end positive as a
  // distance.
  tables["OS/2"] = shorts({0, em / 2, kRegular, 5}) + zeros(54) +
                   shorts({0x40, kCharacters.front(), kCharacters.back(), up, down, 0, up, -down});
  tables["post"] = shorts({3, 0}) + zeros(28);
  tables["cmap"] = characterMap();
  tables["name"] = nameTable();
  tables["BASE"] = baselineTable();
  return joinTables(tables);
}

}  // namespace builder
