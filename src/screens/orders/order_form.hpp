#pragma once
// What the player is offered for a command. A theme is one file of such tables:
//
//   const OrderForm recruiting{
//       .title = "募兵",
//       .command = armyRecruit,
//       .fields = {{.kind = OrderField::officers, .label = "主事", .offer = idleOfficials},
//                  {.kind = OrderField::amount, .label = "人数", .limits = menToRaise}}};
//   openCommand(recruiting, {.city = city}, refresh);
#include "realm/orders/order.hpp"
#include "screens/map/map.hpp"
#include "screens/tables/column.hpp"

struct Choice {
  Id id;
  std::string text;
  std::string note;  // rich: what it is good for, what it costs
  TableCell emblem;  // its picture, flag or sign
  std::string dead;  // why it cannot be chosen
  double stock = 0;  // of a good: the most that can be taken
};
using Choices = std::vector<Choice>;

/// Officers with their faces; without a note their four attributes. Goods with their pictures and counts.
Choices choicesOf(const std::vector<Hero>& heroes, const std::function<std::string(Hero)>& note = {});
Choices choicesOf(const StoryInfo& story, const Stock& goods);

struct Limits {
  double most = 0;
  double start = 0;  // until the player changes it
};

struct OrderField {
  enum Kind {
    officers,  // → heroes
    list,      // → targets
    option,    // → options; up to four stand open, and one is always chosen
    amount,    // → amounts
    goods,     // → goods
    toggle,    // → switches
    text,      // → text
    map,       // → goal
  } kind;
  std::string label;
  /// How many must and may be chosen; of a text, its characters; of an amount only the least counts. 0: it may be left out.
  int least = 1, most = 1;
  static constexpr int all = 1 << 30;
  // These two see the order as far as the fields above have filled it.
  std::function<Choices(const Order&)> offer;  // officers, list, option, goods
  std::function<Limits(const Order&)> limits;  // amount
  std::string note;                            // the unit of an amount, what a switch does
  std::vector<PathTarget> targets;             // what may be picked on the map; none: all but a point
};

struct OrderForm {
  std::string title;
  Command command;
  std::vector<OrderField> fields;
  int help = 0;  // the page that 说明 opens; 0: no such button
  /// For what cannot be undone: names the target in the question that comes first.
  std::function<std::string(const Order&)> confirms;
};

/// `order` gives the city, and what the fields hold at first; what no field fills stays as given. `refresh` runs once
/// the command is carried out, before the form closes.
void openCommand(OrderForm form, Order order, std::function<void()> refresh = {});
