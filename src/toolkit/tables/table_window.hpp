#pragma once
// The one window for lists and details. It reads its rows anew whenever a window or a message over it has closed.
//
//   openTable({.title = "城池",
//              .tabs = {TableOf<City>{.label = "主城",
//                                     .rows = [faction] { return getInfluenceCity(faction, Look::mainCity); },
//                                     .columns = {nameColumn<City>("城池", 250, &City::Name), ...},
//                                     .counted = "城",
//                                     .open = [](City city) { showOnMap(city); }},
//                       FactsTab{"概况", [faction] { return std::vector<FactGroup>{...}; }}}});
#include "toolkit/tables/facts.hpp"
#include "toolkit/tables/key_figures.hpp"
#include "toolkit/tables/table_of.hpp"

struct FactsTab {
  std::string label;
  std::function<std::vector<FactGroup>()> groups;
  std::vector<TableAction<std::size_t>> actions;  // they get no rows
};

struct TableTab {
  template <class Row> TableTab(const TableOf<Row>& table) : table(table) {}
  TableTab(FactsTab facts)
      : table{.label = std::move(facts.label), .actions = std::move(facts.actions)}, facts(std::move(facts.groups)) {}
  TableSource table;
  std::function<std::vector<FactGroup>()> facts;
};

struct TableWindow {
  std::string title;
  std::vector<TableTab> tabs;  // a single one is not shown as a tab
  std::string note;            // rich, beside the cross: whose it is, of which year
  int tab = 0;                 // shown first
  bool narrow = false;         // for two to five columns
  int help = 0;                // the page that 说明 opens; 0: no such button
  std::function<void()> closed;
  double rowHeight = 58;
  using Figures = std::function<std::vector<KeyFigure>()>;
  Figures figures;  // above all tabs, which must be tables then
};

// Gives the window, for an action that closes it: remove().
std::weak_ptr<stage::Node> openTable(TableWindow table);
