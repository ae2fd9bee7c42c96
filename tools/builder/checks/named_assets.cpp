/*
 * Checks that the asset paths named in databases, layouts, texts and source code lead to something
 * that exists. The Checker first gathers the names of the assets without their endings, and its
 * passes then search one kind of source each. Paths found in quotes, composed names and event
 * numbers end in expect, which reports a fault with the place where the name stands. Source code
 * is treated more leniently, because a literal there may be just the beginning of a name.
 */
#include "builder/checks/named_assets.hpp"

#include <fmt/format.h>

#include <algorithm>
#include <regex>
#include <set>
#include <sstream>

#include "art/map/sights.hpp"
#include "store/database.hpp"

namespace builder {
namespace {

// Cuts from the last dot of the file name, so a.b.png becomes a.b, but a.b without an ending
// becomes a. Both sides of a comparison must go through it.
std::string withoutEnding(const std::string& path) { return fs::path(path).replace_extension().generic_string(); }

std::string placeIn(const std::string& file, std::string_view text, size_t at) {
  return fmt::format("{}:{}", file, 1 + std::ranges::count(text.substr(0, at), '\n'));
}

// Calls back with each path into the assets that begins the text or follows a quote, and with where it stands.
void forEachPath(std::string_view text, const std::function<void(const std::string&, size_t)>& found) {
  // A path stops at a quote, a backslash or a brace, so "images/a/{}.png" yields images/a/ and an
  // escaped closing quote is left out. Without such a stop it runs to the end of the text.
  for (std::string_view folder : {"images/", "layouts/", "sound/music/", "sound/effect/"})
    for (size_t at = text.find(folder); at != std::string_view::npos; at = text.find(folder, at + 1))
      if (at == 0 || text[at - 1] == '"') found(std::string(text.substr(at, text.find_first_of("\"\\{", at) - at)), at);
}

class Checker {
 public:
  // This relies on content("") ending in a slash: from /w/content/ the first parent_path gives
  // /w/content and the second /w, where src lies.
  explicit Checker(Step& step) : step(step), checkout(step.content("").parent_path().parent_path()) {
    // The game finds a file whatever ending its name has in the data.
    for (const std::string& file : filesBelow(step.assets())) assets.insert(withoutEnding(file));
  }

  void checkDatabases() {
    for (const std::string& file : filesBelow(step.assets())) {
      if (!file.ends_with(".sqlite")) continue;
      Database database(readBytes(step.assets() / file));
      for (Statement tables(database, "SELECT name FROM sqlite_master WHERE type = 'table'"); tables.step();)
        checkTable(database, tables.text(0), file);
    }
  }

  void checkContent(const std::string& folder) {
    for (const std::string& file : filesBelow(step.content(folder))) {
      const std::string text = readBytes(step.content(folder) / file);
      forEachPath(text, [&](const std::string& path, size_t at) {
        expect(path, placeIn("content/" + folder + "/" + file, text, at));
      });
    }
  }

  void checkCode() {
    for (const std::string& file : filesBelow(checkout / "src")) {
      const std::string text = readBytes(checkout / "src" / file);
      forEachPath(text, [&](const std::string& path, size_t at) {
        // A path with its ending, such as images/a.png, begins no stored name, since those have
        // none; it goes on to expect, which strips it.
        if (!beginsAName(path)) expect(path, placeIn("src/" + file, text, at));
      });
      checkEventNumbers("src/" + file, text);
    }
  }

  // A line is a beginning, then its endings.
  void checkComposedNames() {
    const std::string file = "checks/composed_names.txt";
    std::istringstream lines(readBytes(step.content(file)));
    int number = 1;
    for (std::string line; std::getline(lines, line); number++) {
      // Anything after # is dropped. The line "images/x_ 1 2" expects images/x_1 and images/x_2,
      // while a beginning without endings expects nothing.
      std::istringstream words(line.substr(0, line.find('#')));
      std::string beginning;
      words >> beginning;
      for (std::string ending; words >> ending;) expect(beginning + ending, fmt::format("content/{}:{}", file, number));
    }
  }

 private:
  bool exists(const std::string& path) const {
    constexpr std::string_view kSights = "layouts/view/";  // the map paints them in play
    if (path.starts_with(kSights)) return art::map::findSight(path.substr(kSights.size())).has_value();
    return assets.contains(withoutEnding(path));
  }

  // Code may hold only the first part of a name.
  bool beginsAName(const std::string& path) const {
    // In a sorted set the names that share a beginning stand together, and lower_bound lands on
    // the first of them if there is one. A path ending in a slash passes without a look at the
    // assets.
    const auto next = assets.lower_bound(path);
    return path.ends_with('/') || (next != assets.end() && next->starts_with(path));
  }

  void expect(const std::string& path, const std::string& place) {
    if (!exists(path)) step.fault(fmt::format("{}: nothing is painted or played as {}", place, path));
  }

  void checkTable(Database& database, const std::string& table, const std::string& file) {
    for (Statement rows(database, "SELECT * FROM " + quotedName(table)); rows.step();)
      for (int column = 0; column < rows.columns(); column++)
        forEachPath(rows.text(column), [&](const std::string& path, size_t) {
          // The search for the source rereads content files, so it is made just for paths that are
          // missing.
          if (!exists(path)) expect(path, sourceOf(path, table).value_or(file + ", table " + table));
        });
  }

  // The written row that names it; made rows have none.
  std::optional<std::string> sourceOf(const std::string& path, const std::string& table) const {
    // A table comes from the content file of the same name, whatever its ending. The path must
    // stand there as a whole between quotes; otherwise the caller names the database and table
    // instead.
    for (const std::string& file : filesBelow(step.content(""))) {
      if (fs::path(file).stem() != table) continue;
      const std::string text = readBytes(step.content(file));
      if (const size_t at = text.find('"' + path + '"'); at != std::string::npos)
        return placeIn("content/" + file, text, at);
    }
    return std::nullopt;
  }

  void checkEventNumbers(const std::string& file, const std::string& text) {
    static const std::regex numbered(R"(addEvent\([^;]*,\s*(\d+)\);|Picture = (\d+)[;,])");
    if (text.find("addEvent(") == std::string::npos) return;
    // Just one of the two groups takes part in a match and the other is empty, so joining them
    // gives the number: addEvent(city, 12); leads to layouts/event/e12. Constants count only in
    // files that also contain addEvent(.
    for (std::sregex_iterator match(text.begin(), text.end(), numbered), end; match != end; ++match)
      expect("layouts/event/e" + match->str(1) + match->str(2), placeIn(file, text, match->position()));
  }

  Step& step;
  fs::path checkout;
  // Must stay sorted, because beginsAName searches by lower_bound.
  std::set<std::string> assets;
};

}  // namespace

void checkNamedAssets(Step& step) {
  Checker checker(step);
  checker.checkDatabases();
  checker.checkContent("layouts");
  checker.checkContent("texts");
  checker.checkCode();
  checker.checkComposedNames();
}

}  // namespace builder
