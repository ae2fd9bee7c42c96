#include "sound/lines.hpp"

#include <cstdlib>
#include <sstream>
#include <stdexcept>

namespace sound {

void Line::fail(const std::string& why) const { throw std::runtime_error(place + ": " + why); }

const std::string& Line::word(size_t index) const {
  if (index >= words.size()) fail("something is missing after " + words.back());
  return words[index];
}

double Line::number(size_t index) const {
  char* end = nullptr;
  const double value = std::strtod(word(index).c_str(), &end);
  if (*end) fail(word(index) + " is no number");
  return value;
}

void Line::readSettings(size_t first, const std::map<std::string, double*>& settings) const {
  for (size_t i = first; i < words.size(); i += 2) {
    const auto found = settings.find(words[i]);
    if (found == settings.end()) fail("nothing here is called " + words[i]);
    *found->second = number(i + 1);
  }
}

std::vector<Line> splitLines(const std::string& text, const std::string& fileName) {
  std::vector<Line> lines;
  std::istringstream all(text);
  int number = 0;
  for (std::string one; std::getline(all, one);) {
    Line line{{}, fileName + ":" + std::to_string(++number)};
    std::istringstream words(one);
    for (std::string word; words >> word && word[0] != '#';) line.words.push_back(word);
    if (!line.words.empty()) lines.push_back(std::move(line));
  }
  return lines;
}

}  // namespace sound
