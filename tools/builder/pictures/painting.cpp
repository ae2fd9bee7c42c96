/*
 * Builds the keys of pictures and turns a Painting into a job. The key functions hand back a grown
 * key and leave the caller's as it was, so one shared beginning can branch into many keys. Nothing
 * is painted while planning: addPainting only stores a function that paints once, encodes, and
 * places the copies and offshoots.
 */
#include "builder/pictures/painting.hpp"

#include <fmt/format.h>
#include <fontconfig/fontconfig.h>

#include "art/brush/webp.hpp"
#include "builder/files/fonts.hpp"

namespace builder {

void preparePainters(const fs::path& content) {
  art::dataFolder = content / "art";
  // Only the game's own typefaces exist, so that every machine paints the same letters.
  FcConfig* fonts = FcConfigCreate();
  for (const fs::path& file : letteringFonts(content / "fonts"))
    if (!FcConfigAppFontAddFile(fonts, reinterpret_cast<const FcChar8*>(file.c_str())))
      throw std::runtime_error(file.string() + ": not a typeface");
  FcConfigSetCurrent(fonts);
  FcConfigDestroy(fonts);
}

Key paintersKey(std::initializer_list<std::string_view> folders) {
  Key key = Key().code("src/art/brush/");
  for (std::string_view folder : folders) key = key.code(fmt::format("src/art/{}/", folder));
  return key;
}

Key withRows(Key key, std::span<const art::Row> rows) {
  for (const art::Row& row : rows) key = key.text(row.text());
  return key;
}

// The name of each table goes in before its rows, so renaming a table changes the key even if its
// rows stay the same.
Key withTablesIn(Key key, const std::string& folder) {
  for (const std::string& table : art::tablesIn(folder)) key = withRows(key.text(table), art::readTable(table));
  return key;
}

void addPainting(Step& step, Painting painting) {
  // Quality and paths are added here for all callers, so paintings may share one key up to this
  // point. What derive does to an offshoot is not seen here; the caller's key has to cover it.
  Key key = painting.key.number(painting.quality);
  for (const std::string& path : painting.paths) key = key.text(path);
  for (const Painting::Offshoot& offshoot : painting.offshoots) key = key.text(offshoot.path);
  const auto make = [painting](const fs::path& folder) {
    const auto fileOf = [&](const std::string& path) { return folder / (path + ".webp"); };
    // Offshoots are derived from this picture before any encoding, so they do not inherit the
    // losses of the large file.
    const art::Picture picture = painting.paint();
    const fs::path first = fileOf(painting.paths[0]);
    writeBytes(first, art::encodeWebp(picture, painting.quality));
    for (const std::string& path : painting.paths) placeCopy(first, fileOf(path));
    for (const Painting::Offshoot& offshoot : painting.offshoots)
      writeBytes(fileOf(offshoot.path), art::encodeWebp(offshoot.derive(picture), painting.quality));
  };
  step.add({painting.paths[0], key, make, painting.seconds});
}

}  // namespace builder
