// The folder content/, read so that every line knows its file and number.
#pragma once
#include <map>

#include "builder/frame/disk.hpp"
#include "builder/sources/line.hpp"
#include "builder/sources/value.hpp"

namespace builder {

// Names are paths below the folder. What is missing or unreadable is thrown.
struct Content {
  fs::path folder;
  std::map<std::string, std::string>
      replaced;  // texts that stand in for files: a change can be tried without making it

  std::string text(const std::string& name) const;
  std::vector<Line> lines(const std::string& name) const;  // without the empty ones
  Value json(const std::string& name) const;
  std::vector<Value> jsonLines(const std::string& name) const;
  // The names of the files with that ending, sorted; those of subfolders too.
  std::vector<std::string> files(const std::string& subfolder, const std::string& ending) const;
};

}  // namespace builder
