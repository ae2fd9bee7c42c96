#pragma once
#include <map>
#include <string>
#include <string_view>

// What the game promises, by kind and name, and how often it has come about.
class Tally {
 public:
  void promise(std::string_view kind, std::string_view name) { times_[keyOf(kind, name)]; }
  void excuse(std::string_view promise) { ++times_[std::string(promise)]; }
  // What was never promised is not counted.
  void keep(std::string_view kind, std::string_view name) {
    if (const auto found = times_.find(keyOf(kind, name)); found != times_.end()) ++found->second;
  }
  bool isKept(std::string_view kind, std::string_view name) const {
    const auto found = times_.find(keyOf(kind, name));
    return found != times_.end() && found->second > 0;
  }
  // A line for each that never has.
  std::string broken() const {
    std::string lines;
    for (const auto& [name, times] : times_)
      if (times == 0) lines += name + "\n";
    return lines;
  }

 private:
  static std::string keyOf(std::string_view kind, std::string_view name) {
    return std::string(kind) + " " + std::string(name);
  }
  std::map<std::string, int> times_;
};
