#include "builder/frame/ledger.hpp"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <fstream>
#include <sstream>

namespace builder {

Ledger::Ledger(const fs::path& assets, const std::string& step) : assets(assets), file(assets / ".built" / step) {
  std::ifstream in(file);
  for (std::string text; std::getline(in, text);) {
    std::istringstream cells(text);
    std::string job;
    std::getline(cells, job, '\t');
    Line& line = before[job];
    std::getline(cells, line.key, '\t');
    for (std::string name; std::getline(cells, name, '\t');) line.files.push_back(name);
  }
  // Should this run be broken off, the next must not trust keys whose files it has replaced.
  std::string unsure;
  for (const auto& [job, line] : before) unsure += fmt::format("{}\t?\t{}\n", job, fmt::join(line.files, "\t"));
  writeBytes(file, unsure);
}

bool Ledger::keep(const std::string& job, const std::string& key) {
  const auto found = before.find(job);
  if (found == before.end() || found->second.key != key) return false;
  const auto isThere = [&](const std::string& name) { return fs::exists(assets / name); };
  if (!std::ranges::all_of(found->second.files, isThere)) return false;
  note(job, key, found->second.files);
  return true;
}

void Ledger::note(const std::string& job, const std::string& key, std::vector<std::string> files) {
  const std::lock_guard lock(mutex);
  now[job] = {key, std::move(files)};
}

void Ledger::keepTheRest() { now.insert(before.begin(), before.end()); }

std::set<std::string> Ledger::filesOf(const Lines& lines) {
  std::set<std::string> files;
  for (const auto& [job, line] : lines) files.insert(line.files.begin(), line.files.end());
  return files;
}

void Ledger::save() const {
  std::string text;
  for (const auto& [job, line] : now) text += fmt::format("{}\t{}\t{}\n", job, line.key, fmt::join(line.files, "\t"));
  writeBytes(file, text);
}

}  // namespace builder
