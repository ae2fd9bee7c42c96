// A line of a plain-text source: words between blanks, among them properties such as rank=2; `#` begins a comment.
#pragma once
#include <map>

#include "art/brush/path.hpp"
#include "art/table.hpp"
#include "store/map_point.hpp"

namespace builder {

// Whatever is asked for and does not fit is thrown, with file and line.
class Line : public art::Row {
 public:
  Line(const std::string& text, std::string where);

  // Fails on any other property. Those named here may also stand as a bare word, which then leaves `words`.
  void allow(const std::vector<std::string>& properties);
  bool has(const std::string& property) const { return properties.contains(property); }
  std::string text(const std::string& property, const std::string& otherwise = "") const;
  double numberAt(const std::string& property) const;
  double numberAt(const std::string& property, double otherwise) const;

  // Of a word such as 108.5,34.6.
  art::P pairOf(const std::string& word) const;
  MoveCell cellOf(const std::string& word) const;
  // The pairs from that word to the end of the line: two at least.
  art::Path pairsFrom(size_t first) const;

 private:
  std::map<std::string, std::string> properties;
};

}  // namespace builder
