#pragma once
// A table on the stage: sortable heads, the rows in sight, a line of sums. As a part of a window:
//
//   void opened() override { tableIn(piece<Holder>("cities")).show(TableOf<City>{...}); }
//   bool takes(const std::string& key) override { return tableIn(piece<Holder>("cities")).takes(key); }
#include "stage/button.hpp"
#include "stage/list.hpp"
#include "stage/put.hpp"
#include "toolkit/tables/table_model.hpp"

struct TableLook {
  double rowHeight = 58;
  bool hasHead = true, hasFoot = true;
};

class TableView : public stage::Holder {
 public:
  TableView(double w, double h, TableLook look = {});

  void show(TableSource source) { show(std::make_shared<TableModel>(std::move(source))); }
  void show(
      std::shared_ptr<TableModel> model);  // one that its owner keeps, with order and choice, while another is shown
  TableModel& model() const { return *model_; }

  void reload();               // reads the rows anew, and stays where it is
  void refresh();              // after a change of the model's choice
  void restart();              // after a change of its order, or of the rows shown: from the top
  void showPage(int page);     // another set of columns; the rows stay where they are
  void openCurrent();          // the row that the last tap or key was on
  void goTo(std::size_t row);  // chooses the row of that number and brings it into sight, if it is shown
  bool hasCurrent() const { return currentPlace().has_value(); }
  // Up, Down, PageUp, PageDown, Home, End; Space ticks a row, Ctrl+A all.
  bool takes(const std::string& key);

  std::function<void()> changed;          // the choice, or the rows shown
  std::function<void(int column)> sorts;  // in place of the usual answer to a tap on a head

 private:
  struct Place {  // of a column that is shown
    int column;
    double x, width;
    stage::Button* head = nullptr;
    stage::Icon* arrow = nullptr;
  };
  void placeColumns();
  void makeHead();
  void markSorted();
  void makeFoot();
  void makeRow(stage::Node& row, int place);
  stage::Box inside(const Place& place, double height) const;
  void tap(int place);
  void moveTo(int place);
  void toggleCurrent();
  bool refuses(std::size_t row) const;
  std::optional<int> currentPlace() const;

  TableLook look_;
  std::shared_ptr<TableModel> model_;
  stage::Node &head_, &foot_;
  stage::List* list_;
  stage::Text *empty_, *hint_;
  std::vector<Place> places_;
  int page_ = 1;
  std::optional<std::size_t> current_;  // a row's number
  bool byKeys_ = false;
};

// The table that fills a holder; made by the first call.
TableView& tableIn(stage::Holder& holder, TableLook look = {});

// Draws a cell into a box: its picture, flag or sign, then its words.
void putCell(const stage::Put& on, stage::Box box, const TableCell& cell, stage::Lettering lettering);
