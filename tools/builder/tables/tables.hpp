// The rows of all tables, written or made, before the store takes them.
#pragma once
#include <fmt/format.h>

#include <unordered_map>

#include "builder/sources/content.hpp"

namespace builder {

using Rows = std::vector<Value>;

struct Tables {
  // Every TABLE.jsonl of the folders scenario, reference, lists, constants and texts.
  static Tables read(const Content&);

  Rows& operator[](const std::string& table) { return byName[table]; }
  const Rows& operator[](const std::string& table) const;  // none for a table without a file

  std::map<std::string, Rows> byName;
};

// Finds rows by a column, as long as no row is added. What is not there reads as an empty row.
class Index {
 public:
  explicit Index(const Rows&, std::string_view column = "ID");
  const Value& operator[](const std::string& key) const;
  const Value& operator[](const Value& key) const { return (*this)[key.text()]; }
  // Fails at `asking` when there is no such row.
  const Value& at(const std::string& key, const Value& asking) const;

 private:
  std::unordered_map<std::string, const Value*> rows;
};

// What the checks have found, each as "content/scenario/hero.jsonl:12: H12 stands nowhere".
struct Faults {
  void add(const std::string& where, const std::string& what);
  template <class... Parts> void add(const Value& row, fmt::format_string<Parts...> what, Parts&&... parts) {
    addAt(row, fmt::format(what, std::forward<Parts>(parts)...));
  }
  // All of them as one exception, if there are any.
  void raise() const;

  std::vector<std::string> all;

 private:
  void addAt(const Value& row, const std::string& what);
};

// A city, pass or port, where officers stand and routes end.
bool isSeat(const Value& city);
MoveCell cellOf(const Value& city);

}  // namespace builder
