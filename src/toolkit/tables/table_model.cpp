/*
 * Keeps the state of a table whose rows are known by number. reload reads the rows and drops what
 * was cached about the old ones; arrange then rebuilds the shown rows from the narrowing, the
 * search and the order. Sorting, searching and narrowing change their own setting and run arrange
 * again. Changes of choice go through choose, which tells the source, except that reload lets the
 * source renumber the chosen rows in place.
 */
#include "toolkit/tables/table_model.hpp"

#include <cmath>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/numbers.hpp"
#include "stage/type.hpp"

namespace {

constexpr double longestPlain = 100000;

double amountOf(const TableCell& cell) {
  const auto* number = std::get_if<double>(&cell.key);
  return number ? *number : 0;
}

using SortKey = decltype(TableCell::key);

// Figures that are missing count as the smallest.
SortKey keyOf(const TableCell& cell, ColumnKind kind) {
  // NaN compares false with every number in both directions, which would break the ordering that
  // stable_sort relies on.
  if (const auto* number = std::get_if<double>(&cell.key)) return std::isnan(*number) ? SortKey() : *number;
  if (const auto* text = std::get_if<std::string>(&cell.key)) return sortKeyOf(*text);
  return kind == ColumnKind::figures ? SortKey() : sortKeyOf(stage::type::plain(cell.text));
}

}  // namespace

std::string figureText(double value) {
  // Exactly 100000 is still written out, with up to two decimals; beyond it, on either side of
  // zero, doNumber shortens the figure.
  return std::abs(value) > longestPlain ? doNumber(value) : numberText(roundTo(value, 2));
}

std::string sortKeyOf(std::string text) {
  for (char& letter : text)
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  return text;
}

TableModel::TableModel(TableSource source) : source_(std::move(source)) {
  if (source_.sorted >= 0 && source_.sorted < std::ssize(source_.columns)) {
    sorted_ = source_.sorted;
    // Figures start with the greatest, words with the smallest, and reversed flips either: a
    // reversed column of figures is true != true, hence ascending.
    descending_ = (source_.columns[sorted_].head.kind == ColumnKind::figures) != source_.reversed;
  }
  reload();
}

void TableModel::reload() {
  const std::size_t chosenBefore = chosen_.size();
  // The source rewrites chosen_ with the new numbers of the rows that are still there. Numbers
  // from before this call no longer fit, which is why both caches are emptied before arrange uses
  // them.
  count_ = source_.read ? source_.read(chosen_) : 0;
  searchable_.clear();
  greatest_.assign(source_.columns.size(), std::nullopt);
  arrange();
  // The listener hears of a reload when chosen rows have gone, not when they merely got other
  // numbers.
  if (chosen_.size() < chosenBefore) choose(chosen_);
}

void TableModel::arrange() {
  shown_.clear();
  // Starts again from the given order each time, so ties in the sort keep that order and not the
  // one of an earlier sort.
  for (std::size_t row = 0; row < count_; ++row)
    if ((!passes_ || passes_(row)) && matches(row)) shown_.push_back(row);
  order();
}

// ---- order

void TableModel::sort(int column, bool descending) {
  sorted_ = column;
  descending_ = descending;
  arrange();
}

void TableModel::sort(int column) {
  sort(column, column == sorted_ ? !descending_ : source_.columns[column].head.kind == ColumnKind::figures);
}

void TableModel::order() {
  if (sorted_ < 0) return;
  const auto& column = source_.columns[sorted_];
  // Each key is made once, not at every comparison. The vector is indexed by row number and so
  // needs room for hidden rows too.
  std::vector<SortKey> keys(count_);
  for (const std::size_t row : shown_) keys[row] = keyOf(column.cell(row), column.head.kind);
  // Descending swaps the operands instead of reversing the result, which leaves equal rows in
  // their given order.
  std::ranges::stable_sort(
      shown_, [&](std::size_t a, std::size_t b) { return descending_ ? keys[b] < keys[a] : keys[a] < keys[b]; });
}

// ---- narrowing

void TableModel::search(const std::string& words) {
  wanted_ = sortKeyOf(words);
  arrange();
  // What an action would be done to must be in sight.
  if (source_.choosing == Choosing::one && !chosen_.empty() && !contains(shown_, chosen_.front())) choose({});
}

void TableModel::narrow(std::function<bool(std::size_t)> passes) {
  passes_ = std::move(passes);
  arrange();
}

bool TableModel::matches(std::size_t row) {
  if (wanted_.empty()) return true;
  searchable_.resize(count_);
  std::string& words = searchable_[row];
  // Empty means not yet built. The text is kept until the next reload, so further searches do not
  // read the cells again.
  if (words.empty()) {
    if (source_.keywords) words = source_.keywords(row);
    for (const auto& column : source_.columns)
      if (column.head.kind != ColumnKind::figures) words += '\n' + stage::type::plain(column.cell(row).text);
    words = sortKeyOf(std::move(words));
  }
  return words.find(wanted_) != words.npos;
}

// ---- choice

bool TableModel::isChosen(std::size_t row) const { return contains(chosen_, row); }

void TableModel::choose(Numbers rows) {
  chosen_ = std::move(rows);
  if (source_.chose) source_.chose(chosen_);
}

void TableModel::toggle(std::size_t row) {
  Numbers rows = chosen_;
  const bool wasChosen = removeFirst(rows, row);
  // With one, the row tapped stays chosen even if it was chosen before; with oneOrNone a second
  // tap leaves nothing. With several, the other rows stay and this one is added or taken out.
  if (source_.choosing != Choosing::several) rows.clear();
  if (!wasChosen || source_.choosing == Choosing::one) rows.push_back(row);
  choose(std::move(rows));
}

void TableModel::toggleAll() {
  const Numbers all = filtered(shown_, [this](std::size_t row) { return whyDead(row).empty(); });
  // What is chosen outside the choosable shown rows is kept. With 3, 5, 8 shown and 5, 9 chosen,
  // this leaves 9; 2 - 1 is not 3, so the choice becomes 9, 3, 5, 8. Called again, 4 - 1 = 3, and
  // 9 alone remains.
  Numbers rows = filtered(chosen_, [&all](std::size_t row) { return !contains(all, row); });
  const bool areAllChosen = chosen_.size() - rows.size() == all.size();
  if (!areAllChosen) rows.insert(rows.end(), all.begin(), all.end());
  choose(std::move(rows));
}

TableCell TableModel::cell(std::size_t row, std::size_t column) {
  constexpr double wan = 1e4, yi = 1e8;
  const auto& read = source_.columns[column].cell;
  TableCell cell = read(row);
  const double amount = amountOf(cell);
  // A text other than the plain figure is the column's own wording and is left as it is.
  if (!source_.columns[column].head.hasSum || cell.text != figureText(amount)) return cell;
  std::optional<double>& greatest = greatest_[column];
  if (!greatest) {
    greatest = 0;
    // Taken over hidden rows as well, so the way of writing does not change while one searches. It
    // holds until the next reload.
    for (std::size_t other = 0; other < count_; ++other) greatest = std::max(*greatest, amountOf(read(other)));
  }
  const int decimals = *greatest < 100 * wan ? 2 : 1;
  // With a greatest of 250000, 12345 becomes 1.23万, while 40 would round to 0.00 and stays 40.
  // From a greatest of 1000000 on, one decimal is used: 1.2万. Amounts of 1亿 or more, and negative
  // ones, keep their text.
  if (*greatest > longestPlain && amount < yi && roundTo(amount / wan, decimals) > 0)
    cell.text = fixedText(amount / wan, decimals) + "万";
  return cell;
}

double TableModel::sum(std::size_t column) const {
  // Adds the keys, not the rounded texts; a cell without a number counts as 0.
  return sumOf(shown_, [&](std::size_t row) { return amountOf(source_.columns[column].cell(row)); });
}
