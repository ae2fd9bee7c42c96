#pragma once
// Which rows of a table are shown, in which order, and which are chosen. It draws nothing.
#include "toolkit/tables/table_of.hpp"

class TableModel {
 public:
  using Numbers = TableSource::Numbers;
  explicit TableModel(TableSource source);
  const TableSource& source() const { return source_; }

  void reload();  // order, search and choice stay
  const Numbers& shown() const { return shown_; }

  // ---- order
  void sort(int column, bool descending);
  void sort(int column);  // in the column's usual order; the other way round when it is sorted by it already
  int sorted() const { return sorted_; }  // -1: as given
  bool descending() const { return descending_; }

  // ---- narrowing
  void search(const std::string& words);
  void narrow(std::function<bool(std::size_t row)> passes);  // a row that fails is not shown, but stays chosen
  bool isSearched() const { return !wanted_.empty(); }

  // ---- choice
  const Numbers& chosen() const { return chosen_; }  // in the order of choosing
  bool isChosen(std::size_t row) const;
  std::string whyDead(std::size_t row) const { return source_.dead ? source_.dead(row) : ""; }
  void choose(Numbers rows);
  void toggle(std::size_t row);  // as the table's manner of choosing says
  void toggleAll();              // all that are shown, or none of them when all are chosen already; the others stay

  double sum(std::size_t column) const;  // over the rows shown
  // As it is shown: once an amount of a summed column runs into 万, all are written so, to be compared at a glance.
  TableCell cell(std::size_t row, std::size_t column);

 private:
  void arrange();
  void order();
  bool matches(std::size_t row);

  TableSource source_;
  std::size_t count_ = 0;
  Numbers shown_, chosen_;
  std::vector<std::string> searchable_;          // by row; made by the first search
  std::vector<std::optional<double>> greatest_;  // by column; found when it is first shown
  std::string wanted_;
  std::function<bool(std::size_t)> passes_;
  int sorted_ = -1;
  bool descending_ = false;
};

// The order of names: letter case aside, by code.
std::string sortKeyOf(std::string text);
