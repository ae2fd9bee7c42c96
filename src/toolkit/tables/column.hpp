#pragma once
// A column of a table is data: its head, its share of the width, and what it shows of a row.
//
//   nameColumn<City>("城池", 250, [](City city) { return city.Name(); })
//   figureColumn<City>("驻军", 190, [](City city) { return city->ArmyCount; }).in("人").summed()
//   wordColumn<City>("时事", 300, [](City) { return TableCell{.text = "围城", .colour = foe, .sign = "foe"}; })
#include <functional>
#include <optional>
#include <string>
#include <type_traits>
#include <variant>

struct TableCell {
  struct Flag {
    std::string letter;
    unsigned cloth = 0, ink = 0;
  };
  std::string text;                                       // rich
  std::variant<std::monostate, double, std::string> key;  // what it is sorted by, and summed; nothing: its text
  unsigned colour = 0;                                    // 0: as the column says
  std::string sign;                                       // of signs.txt, before the text
  std::string picture;                                    // a portrait or an icon, before the text
  bool isFace = false;                                    // the picture is a portrait, of which the head is shown
  bool grey = false;                                      // the picture of somebody who is dead
  std::optional<Flag> flag;                               // before the text
  std::optional<double> share;                            // a gauge under the text
};

// A figure as tables write it: "86", "0.35", "12.5万".
std::string figureText(double value);

enum class ColumnKind {
  name,     // who or what the row is: large, at the left
  words,    // at the left; the search looks into names and words
  figures,  // at the right; the first tap on the head puts the greatest first
};

struct ColumnHead {
  std::string label;
  double width = 160;  // a share: the columns are stretched to fill their table
  ColumnKind kind = ColumnKind::words;
  std::string unit;
  bool hasSum = false;
  int page = 0;  // of a table with several sets of columns; 0: on all of them
};

template <class Row> struct Column {
  ColumnHead head;
  std::function<TableCell(const Row&)> cell;

  Column in(std::string unit) const { return changed(&ColumnHead::unit, std::move(unit)); }
  Column summed() const { return changed(&ColumnHead::hasSum, true); }
  Column called(std::string label) const { return changed(&ColumnHead::label, std::move(label)); }
  Column wide(double width) const { return changed(&ColumnHead::width, width); }
  Column onPage(int page) const { return changed(&ColumnHead::page, page); }
  // The same column for rows that hold such a row: heroName().of<Journey>([](auto& way) { return way.hero; }).
  template <class Outer, class Part> Column<Outer> of(Part part) const {
    return {head, [cell = cell, part](const Outer& row) { return cell(std::invoke(part, row)); }};
  }

 private:
  template <class T> Column changed(T ColumnHead::*member, T value) const {
    Column copy = *this;
    copy.head.*member = std::move(value);
    return copy;
  }
};

// `read` is a function of the row or a member of it, and gives a text, a number or a whole TableCell.
template <class Row, class Read> Column<Row> makeColumn(ColumnHead head, Read read) {
  return {std::move(head), [read](const Row& row) -> TableCell {
            auto value = std::invoke(read, row);
            if constexpr (std::is_same_v<decltype(value), TableCell>) return value;
            else if constexpr (std::is_convertible_v<decltype(value), double>)
              return {.text = figureText(value), .key = static_cast<double>(value)};
            else return {.text = std::string(value)};
          }};
}
template <class Row, class Read> Column<Row> nameColumn(std::string label, double width, Read read) {
  return makeColumn<Row>({std::move(label), width, ColumnKind::name}, read);
}
template <class Row, class Read> Column<Row> wordColumn(std::string label, double width, Read read) {
  return makeColumn<Row>({std::move(label), width, ColumnKind::words}, read);
}
template <class Row, class Read> Column<Row> figureColumn(std::string label, double width, Read read) {
  return makeColumn<Row>({std::move(label), width, ColumnKind::figures}, read);
}
