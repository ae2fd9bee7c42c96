#pragma once
// What a table holds and what can be done with it, for rows of any type. table_window.hpp shows it as a window,
// table_view.hpp as a part of another one.
#include <algorithm>
#include <concepts>
#include <memory>
#include <vector>

#include "toolkit/tables/column.hpp"

enum class Choosing {
  one,        // a tap chooses a row, a second one opens it
  atOnce,     // the first tap opens
  oneOrNone,  // a second tap lets it go again; a long press opens
  several,    // a tap ticks it, or takes the tick away; a long press opens
};

// A button in the foot of the table window. The rows are read anew after it, and after every window that it opens.
template <class Row> struct TableAction {
  std::string label;
  std::function<void(const std::vector<Row>& chosen)> run;
  std::string sign, key;
  bool needsRow = true;                    // else it is always in use, and gets all rows as they are shown
  bool isMain = false;                     // the window's main button until a row is chosen
  std::function<bool(const Row&)> allows;  // out of use while a row is chosen that fails this
};

// A table whose rows are numbers: what the view works with. Write a TableOf, which turns into one.
struct TableSource {
  using Numbers = std::vector<std::size_t>;
  std::string label;
  // Reads the rows anew and gives their count. `chosen` then holds the new numbers of those that are still there.
  std::function<std::size_t(Numbers& chosen)> read;
  std::vector<Column<std::size_t>> columns;
  int sorted = -1;
  bool reversed = false;
  std::string counted, empty, hint;
  Choosing choosing = Choosing::one;
  std::function<void(const Numbers& chosen)> chose;
  std::function<void(const Numbers& shown, std::size_t place)> open;
  std::string openLabel;
  std::vector<TableAction<std::size_t>> actions;
  std::function<std::string(std::size_t)> keywords, dead;
  std::function<void()> filter;
  std::function<bool()> isFiltered;
};

template <class Row> struct TableOf {
  using Rows = std::vector<Row>;
  std::string label;           // of its tab
  std::function<Rows()> rows;  // called when it is first shown, and whenever something may have changed
  std::vector<Column<Row>> columns;
  int sorted = -1;                                 // the column that it is sorted by at first; -1: as given
  bool reversed = false;                           // against that column's usual order
  std::string counted = "项", empty = "暂无记录";  // "合计 12项"; what stands there when it has no rows
  std::string hint;                                // under that: where rows come from
  Choosing choosing = Choosing::one;
  Rows chosen;                             // at first; rows must know ==
  std::function<void(const Rows&)> chose;  // after every change of the choice, in the order of choosing
  std::function<void(const Row&)> open;    // the main action
  std::function<void(const Rows& shown, std::size_t place)> browse;  // in its place, for a window with 上一个, 下一个
  std::string openLabel = "查看";
  std::vector<TableAction<Row>> actions;            // three at most
  std::function<std::string(const Row&)> keywords;  // what the search finds besides the names and words shown
  std::function<std::string(const Row&)> dead;      // why it cannot be chosen, or "": it is faint, and a tap says so
  std::function<void()> filter;                     // opens what narrows rows(): the button 筛选
  std::function<bool()> isFiltered;

  operator TableSource() const;
};

// The rows as they were last read, for all the functions that a TableSource hands numbers to.
template <class Row> class NumberedRows {
 public:
  using Numbers = TableSource::Numbers;
  explicit NumberedRows(TableOf<Row> table) : table(std::move(table)) {}
  TableOf<Row> table;
  std::vector<Row> rows;

  std::vector<Row> at(const Numbers& numbers) const {
    std::vector<Row> some;
    for (const std::size_t number : numbers) some.push_back(rows[number]);
    return some;
  }

  std::size_t read(Numbers& chosen) {
    const std::vector<Row> before = wasRead_ ? at(chosen) : table.chosen;
    const std::size_t countBefore = rows.size();
    rows = table.rows();
    wasRead_ = true;
    if constexpr (std::equality_comparable<Row>) {
      chosen.clear();
      for (const Row& row : before)
        if (const auto found = std::ranges::find(rows, row); found != rows.end())
          chosen.push_back(found - rows.begin());
    } else if (rows.size() != countBefore) {
      chosen.clear();
    }
    return rows.size();
  }

 private:
  bool wasRead_ = false;
};

template <class Row> TableOf<Row>::operator TableSource() const {
  using Numbers = TableSource::Numbers;
  const auto kept = std::make_shared<NumberedRows<Row>>(*this);
  const auto rowAt = [kept](std::size_t number) -> const Row& { return kept->rows[number]; };
  TableSource source{.label = label,
                     .read = [kept](Numbers& numbers) { return kept->read(numbers); },
                     .sorted = sorted,
                     .reversed = reversed,
                     .counted = counted,
                     .empty = empty,
                     .hint = hint,
                     .choosing = choosing,
                     .openLabel = openLabel,
                     .filter = filter,
                     .isFiltered = isFiltered};
  for (const auto& column : columns) source.columns.push_back(column.template of<std::size_t>(rowAt));
  if (chose) source.chose = [kept](const Numbers& numbers) { kept->table.chose(kept->at(numbers)); };
  if (open)
    source.open = [kept](const Numbers& shown, std::size_t place) { kept->table.open(Row(kept->rows[shown[place]])); };
  if (browse)
    source.open = [kept](const Numbers& shown, std::size_t place) { kept->table.browse(kept->at(shown), place); };
  if (keywords) source.keywords = [kept](std::size_t number) { return kept->table.keywords(kept->rows[number]); };
  if (dead) source.dead = [kept](std::size_t number) { return kept->table.dead(kept->rows[number]); };
  for (const auto& action : actions) {
    const auto run = [kept, run = action.run](const Numbers& numbers) { run(kept->at(numbers)); };
    const auto allows = [rowAt, allows = action.allows](std::size_t number) {
      return !allows || allows(rowAt(number));
    };
    source.actions.push_back({action.label, run, action.sign, action.key, action.needsRow, action.isMain, allows});
  }
  return source;
}
