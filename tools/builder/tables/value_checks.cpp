/*
 * Checks rows against rules kept as text. In checks/values.txt a line names a column and its
 * demands: each demand becomes a function, which is applied to whatever the column's path finds in
 * each row. In checks/named.txt a line names rows that must exist, some with the name they must
 * bear. Faults in the rows are collected, while a rule that cannot be read fails at its own line.
 */
#include "builder/tables/value_checks.hpp"

#include <regex>
#include <set>

#include "base/lists.hpp"
#include "base/text.hpp"

namespace builder {
namespace {

// The column by which other rows name those of a table.
std::string keyOf(const std::string& table) {
  return table == "city_speciality" ? "Name" : table == "hero_solo" ? "SoloID" : "ID";
}

// What stands at the end of a path such as Effect.new_city[].lookid; {} stands for the names of an object's members.
void follow(const Value& value, std::string_view path, std::vector<Value>& found) {
  // A member that is missing is still followed and found as an empty value, so that "required" can
  // report it. An empty list yields nothing, so demands on its items have nothing to judge.
  if (path.empty()) {
    found.push_back(value);
  } else if (path.starts_with("[]")) {
    for (const Value& item : value.items()) follow(item, path.substr(2), found);
  } else if (path.starts_with("{}")) {
    for (const auto& [name, member] : value.members()) found.emplace_back(name);
  } else {
    // The search starts at 1 to pass over the leading dot: ".Effect.new_city[]" is cut into
    // "Effect" and the rest ".new_city[]".
    const size_t end = std::min(path.size(), path.find_first_of(".[{", 1));
    follow(value[path.substr(1, end - 1)], path.substr(end), found);
  }
}

// What is wrong with a value, or "".
using Demand = std::function<std::string(const Value&)>;

// Accepts one ID or a list. Empty IDs pass, so a reference that must be there needs "required" as
// well. The function holds `later` by reference and points into the tables, so both must outlive
// it.
Demand referenceTo(const std::string& table, const Tables& tables, const LaterRows& later) {
  return [&later, table, rows = Index(tables[table], keyOf(table))](const Value& value) -> std::string {
    for (const std::string& id : value.texts())
      if (!id.empty() && !rows[id].isGiven() && !later.has(table, id)) return "no " + table + " " + id;
    return "";
  };
}

Demand demandOf(const Line& line, const std::string& word, const Tables& tables, const LaterRows& later) {
  // A number is enough even when it is 0.
  if (word == "required")
    return [](const Value& value) { return value.isNumber() || !value.text().empty() ? "" : "is missing"; };
  if (word.starts_with('>')) return referenceTo(word.substr(1), tables, later);
  if (const size_t dots = word.find(".."); dots != word.npos) {
    const double low = line.numberOf(word.substr(0, dots)), high = line.numberOf(word.substr(dots + 2));
    // An absent value is read as the low bound and so passes. With 0..100 a value of 100 passes
    // too, but 101 does not.
    return [=](const Value& value) {
      return value.number(low) >= low && value.number(low) <= high ? "" : value.dump() + " is not within " + word;
    };
  }
  if (word.find('|') == word.npos) line.fail("\"" + word + "\" is no demand");
  return [word, choices = split(word, '|')](const Value& value) {
    const std::vector<std::string> chosen = value.texts();
    const auto isChoice = [&](const std::string& one) { return contains(choices, one); };
    // An absent value passes, but an empty list that is written out does not. Of a list, each item
    // must be among the choices.
    const bool isSound = !value.isGiven() || (!chosen.empty() && std::ranges::all_of(chosen, isChoice));
    return isSound ? "" : value.dump() + " is none of " + word;
  };
}

void checkLine(const Line& line, const Tables& tables, const LaterRows& later, Faults& faults) {
  // Splits "hero.PhotoPath.father" into the table "hero" and the path ".PhotoPath.father". The dot
  // stays, since follow() expects it, and is cut off again for the message.
  const std::string table = partAt(line[0], 0, '.'), path = line[0].substr(table.size());
  if (!tables.byName.contains(table) || path.empty()) line.fail(line[0] + " is no column of a table");
  for (size_t i = 1; i < line.words.size(); i++) {
    const Demand demand = demandOf(line, line[i], tables, later);
    for (const Value& row : tables[table]) {
      std::vector<Value> found;
      follow(row, path, found);
      for (const Value& value : found)
        if (const std::string wrong = demand(value); !wrong.empty()) faults.add(row, "{}: {}", path.substr(1), wrong);
    }
  }
}

void checkUnique(const Rows& rows, const std::string& column, Faults& faults) {
  // Keeps the first row with each value, so a third one is also reported against the first. Rows
  // without the column are left out.
  std::map<std::string, const Value*> seen;
  for (const Value& row : rows) {
    if (!row[column].isGiven()) continue;
    const auto [first, isNew] = seen.emplace(row[column].dump(), &row);
    if (!isNew) faults.add(row, "has the {} of {}", column, first->second->where());
  }
}

// "L1-3" is L1, L2 and L3; a word without letters goes on with the last ones; leading zeros are kept.
std::vector<std::string> codesOf(const std::string& word, std::string& letters) {
  static const std::regex form(R"(([A-Za-z]*)(\d+)(?:-(\d+))?([A-Z]*))");
  std::smatch parts;
  // A word of another form is taken whole as one code and leaves the letters as they were.
  if (!std::regex_match(word, parts, form)) return {word};
  if (parts[1].length() > 0) letters = parts[1];
  const int first = std::stoi(parts[2]), last = parts[3].matched ? std::stoi(parts[3]) : first;
  // A first number with a leading zero sets the width for the whole range: "08-11" gives 08, 09,
  // 10 and 11.
  const int digits = parts[2].str().starts_with('0') ? int(parts[2].length()) : 1;
  std::vector<std::string> codes;
  for (int number = first; number <= last; number++)
    codes.push_back(fmt::format("{}{:0{}}{}", letters, number, digits, parts[4].str()));
  return codes;
}

// By its name or, for a place, by its look.
bool isKnownAs(const Value& row, const std::string& word) {
  return isOneOf(word, {row["FamilyName"].text() + row["Name"].text(), row["Level"].text(), row["LookID"].text()});
}

}  // namespace

// A row counts as known when a line begins with its table and has its ID among the words.
bool LaterRows::has(const std::string& table, const std::string& id) const {
  return std::ranges::any_of(lines, [&](const Line& line) { return line[0] == table && contains(line.words, id); });
}

void checkValues(const Content& content, const Tables& tables, Faults& faults) {
  for (const auto& [table, rows] : tables.byName)
    for (const std::string& column : std::set<std::string>{"ID", keyOf(table)}) checkUnique(rows, column, faults);
  const LaterRows later(content);
  for (const Line& line : content.lines("checks/values.txt")) checkLine(line, tables, later, faults);
}

void checkNamedRows(const Content& content, const Tables& tables, Faults& faults) {
  for (const Line& line : content.lines("checks/named.txt")) {
    const Index rows(tables[line[0]], keyOf(line[0]));
    // Starts empty on each line, so letters do not carry over from one table to the next.
    std::string letters;
    for (size_t i = 1; i < line.words.size(); i++) {
      // The part behind the colon is the name to expect and is empty when there is none; then the
      // row only has to exist. For a range such as "L1-3:x" each of the three rows must be known
      // as x.
      const std::string known = partAt(line[i], 1, ':');
      for (const std::string& code : codesOf(partAt(line[i], 0, ':'), letters)) {
        // A missing row is reported at the rule, for want of another place, and a wrong name at
        // the row itself.
        if (!rows[code].isGiven()) faults.add(line.place, line[0] + " " + code + " is missing, and a rule names it");
        else if (!known.empty() && !isKnownAs(rows[code], known))
          faults.add(rows[code], "must be {}: a rule means that", known);
      }
    }
  }
}

}  // namespace builder
