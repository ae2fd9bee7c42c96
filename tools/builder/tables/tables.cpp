/*
 * Gathers the source rows into tables by file name, finds rows by key and collects faults until
 * they are thrown together. Lookups that fail give shared empty values, so checks can follow a
 * chain of references without testing each link.
 */
#include "builder/tables/tables.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "builder/land/cells.hpp"
#include "store/looks.hpp"

namespace builder {

Tables Tables::read(const Content& content) {
  Tables tables;
  // The folder is not part of a table's name, so hero.jsonl in two folders would clash and stops
  // the reading.
  for (const char* folder : {"scenario", "reference", "lists", "constants", "texts"})
    for (const std::string& file : content.files(folder, ".jsonl"))
      if (!tables.byName.emplace(fs::path(file).stem(), content.jsonLines(file)).second)
        throw std::runtime_error("content/" + file + ": another folder has a table of this name");
  return tables;
}

// Unlike the other operator, this one adds no empty table when the name is unknown.
const Rows& Tables::operator[](const std::string& table) const {
  static const Rows none;
  return byName.contains(table) ? byName.at(table) : none;
}

// Keeps addresses of rows, which is why adding rows spoils the index. Of rows with the same key
// the first one stays.
Index::Index(const Rows& all, std::string_view column) {
  for (const Value& row : all) rows.emplace(row[column].text(), &row);
}

const Value& Index::operator[](const std::string& key) const {
  static const Value nothing;
  const auto found = rows.find(key);
  return found == rows.end() ? nothing : *found->second;
}

const Value& Index::at(const std::string& key, const Value& asking) const {
  if (!rows.contains(key)) asking.fail("there is no \"" + key + "\"");
  return *rows.at(key);
}

// The same fault at the same place is kept once, however many checks find it.
void Faults::add(const std::string& where, const std::string& what) { addOnce(all, where + ": " + what); }

void Faults::addAt(const Value& row, const std::string& what) {
  const std::string& id = row["ID"].text();
  add(row.where(), id.empty() ? what : id + " " + what);
}

void Faults::raise() const {
  if (!all.empty()) throw std::runtime_error(join(all, "\n"));
}

bool isSeat(const Value& city) { return isMatchCityLook(Id(city["LookID"].text()), Look::mainCity); }

MoveCell cellOf(const Value& city) { return cellUnder(city["PositionX"].number(), city["PositionY"].number()); }

}  // namespace builder
