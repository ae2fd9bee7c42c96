#pragma once
// A command of a ruler, without window or map. The form, the tests and the computer factions fill the same record.
#include <array>
#include <functional>

#include "realm/map/route_order.hpp"
#include "store/records.hpp"

// The fields of a form fill the members of their kind in their order. In `heroes` and `targets` a field for one
// takes one place even when it is left empty; a field for several takes all that follow, so it is the last of its kind.
struct Order {
  City city;                        // where it is given; its faction pays
  int kind = 0;                     // given by the opener of a form that serves several commands
  std::vector<Hero> heroes;         // who
  std::vector<Id> targets;          // cities, armies, factions, offices, rows
  std::array<int, 4> options{};     // the place of the option chosen, from 0
  std::array<double, 4> amounts{};  // men, money, food, days
  std::array<bool, 4> switches{};
  Stock goods;
  std::string text;  // a name
  PathChoice goal;   // from the map, or from the route search
};

struct Price {
  double money = 0, food = 0;
  Stock goods;
  int days = 0;
  std::string gain;  // what to expect: a range where chance decides, never a draw
};

// `why` and `price` only read, and are also asked about orders that are half filled in.
struct Command {
  std::function<std::string(const Order&)> why;  // the command's own refusals; "": none. May be left out
  std::function<Price(const Order&)> price;      // may be left out: it is free
  std::function<std::string(Order&)> apply;      // takes exactly the price, changes the records, gives the notice
};

// Why it cannot be carried out: the command's own reason, then a lack of money, food or goods. "" when it can.
std::string whyRefused(const Command& command, const Order& order);

struct Outcome {
  bool done = false;
  std::string text;  // the notice, or the refusal
};
// Checks, and applies only what is allowed.
Outcome carryOut(const Command& command, Order order);
