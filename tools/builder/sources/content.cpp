/*
 * Reads sources as whole texts, as lines or as JSON. Each of these goes through Content::text, so
 * a text in replaced takes the place of its file for all of them. Content::files looks at the disk
 * alone and does not list names that exist only in replaced.
 */
#include "builder/sources/content.hpp"

#include <fmt/format.h>

#include "base/text.hpp"

namespace builder {
namespace {

template <class Use> void eachLine(const Content& content, const std::string& name, Use use) {
  int number = 0;
  for (const std::string& line : split(content.text(name), '\n')) {
    // Counted before blank lines are skipped, so the number matches the line in the file.
    number++;
    if (line.find_first_not_of(" \t\r") != line.npos) use(line, fmt::format("content/{}:{}", name, number));
  }
}

}  // namespace

std::string Content::text(const std::string& name) const {
  return replaced.contains(name) ? replaced.at(name) : readBytes(folder / name);
}

std::vector<Line> Content::lines(const std::string& name) const {
  std::vector<Line> all;
  eachLine(*this, name, [&](const std::string& text, const std::string& where) {
    // eachLine passes on no blank line, so there is a first character to look at.
    if (text[text.find_first_not_of(" \t")] != '#') all.emplace_back(text, where);
  });
  return all;
}

Value Content::json(const std::string& name) const { return Value::parse(text(name), "content/" + name); }

std::vector<Value> Content::jsonLines(const std::string& name) const {
  std::vector<Value> all;
  eachLine(*this, name,
           [&](const std::string& text, const std::string& where) { all.push_back(Value::parse(text, where)); });
  return all;
}

std::vector<std::string> Content::files(const std::string& subfolder, const std::string& ending) const {
  std::vector<std::string> names;
  for (const std::string& name : filesBelow(folder / subfolder))
    if (name.ends_with(ending)) names.push_back(subfolder + "/" + name);
  return names;
}

}  // namespace builder
