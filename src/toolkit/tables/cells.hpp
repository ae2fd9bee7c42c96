#pragma once
// The cells, columns and buttons that the realm's lists share.
#include "toolkit/tables/officer_columns.hpp"
#include "toolkit/tables/realm.hpp"
#include "toolkit/tables/table_window.hpp"

// For short lists, and those whose pictures matter.
constexpr double roomyRow = 72;

// A dash in place of nothing, so that what there is stands out.
TableCell wordCell(std::string words);
TableCell countCell(double count);
// Green with a plus, or red with a minus.
TableCell changeCell(double change);
TableCell cityCell(City city);
// What the other faction is to this one.
TableCell tieCell(Influence faction, Influence other);

// Whole figures with a dash for 0, and their sum.
template <class Row, class Read> Column<Row> countColumn(std::string label, double width, Read read) {
  const auto cell = [read](const Row& row) { return countCell(std::invoke(read, row)); };
  return figureColumn<Row>(std::move(label), width, cell).summed();
}

// Adds a gauge that compares each figure with the greatest of these rows.
template <class Row> Column<Row> gauged(Column<Row> column, const std::vector<Row>& rows) {
  const auto figureOf = [](const TableCell& cell) { return std::get<double>(cell.key); };
  double most = 1;
  for (const Row& row : rows) most = std::max(most, figureOf(column.cell(row)));
  column.cell = [plain = column.cell, figureOf, most](const Row& row) {
    TableCell cell = plain(row);
    cell.share = std::clamp(figureOf(cell) / most, 0., 1.);
    return cell;
  };
  return column;
}

// "沛公", or "天下".
std::string ownerNote(const Realm& realm);
