/*
 * Splits a line into bare words and properties, and reads words as numbers, pairs or cells. The
 * constructor accepts any property; a reader calls allow afterwards to refuse those it does not
 * know. Values stay text until a getter asks for them, so a malformed number shows only then.
 */
#include "builder/sources/line.hpp"

#include <sstream>

#include "base/lists.hpp"
#include "base/text.hpp"
#include "builder/land/cells.hpp"

namespace builder {

Line::Line(const std::string& text, std::string where) {
  place = std::move(where);
  std::istringstream stream(text);
  // A word that begins with # ends the line; a # further inside a word is kept.
  for (std::string word; stream >> word && word[0] != '#';) {
    const art::Property property(word);
    if (property.key == word) words.push_back(word);
    else if (!properties.emplace(property.key, property.value).second) fail(property.key + " stands twice");
  }
}

void Line::allow(const std::vector<std::string>& allowed) {
  // With "boats" allowed, a bare boats leaves the words and becomes a property with an empty text,
  // so has("boats") holds. A value given as boats=2 is kept.
  for (const std::string& name : allowed)
    if (std::erase(words, name)) properties[name];
  for (const auto& [name, value] : properties)
    if (!contains(allowed, name)) fail("\"" + name + "\" means nothing here");
}

std::string Line::text(const std::string& property, const std::string& otherwise) const {
  return has(property) ? properties.at(property) : otherwise;
}

double Line::numberAt(const std::string& property) const {
  if (!has(property)) fail(property + " is missing");
  return numberOf(text(property));
}

double Line::numberAt(const std::string& property, double otherwise) const {
  return has(property) ? numberAt(property) : otherwise;
}

art::P Line::pairOf(const std::string& word) const {
  const std::vector<std::string> parts = split(word);
  if (parts.size() != 2) fail("\"" + word + "\" is no pair of numbers");
  return {numberOf(parts[0]), numberOf(parts[1])};
}

MoveCell Line::cellOf(const std::string& word) const {
  const art::P pair = pairOf(word);
  const bool inside = pair.x >= 0 && pair.x < kColumns && pair.y >= 0 && pair.y < kRows;
  // The cast drops the fraction, so 12.5 differs from 12 and is refused.
  if (!inside || pair.x != int(pair.x) || pair.y != int(pair.y)) fail(word + " is no cell of the map");
  return {int(pair.x), int(pair.y)};
}

art::Path Line::pairsFrom(size_t first) const {
  art::Path pairs;
  // The bound may lie past the last word: with three words and first at 2, i also reaches 3, and
  // asking for that missing word fails.
  for (size_t i = first; i < std::max(words.size(), first + 2); i++) pairs.push_back(pairOf((*this)[i]));
  return pairs;
}

}  // namespace builder
