#pragma once
// A command of the player, without window or map. Forms, tests and the plain ruler of `simulate` fill the same struct:
//
//   struct CityTax {
//     City city;                  // its faction pays; without one, a member `faction` or `army` says who does
//     double rate = 0;
//     std::string why() const;    // the command's own refusal, "" for none. May be left out
//     Price price() const;        // may be left out: it is free
//     std::string apply() const;  // changes the records and gives the notice; the price has been taken by then
//   };
//   carryOut(CityTax{.city = city, .rate = 20});
//
// The other lords give no commands: what they do, and what it costs them, has its own rules in realm/affairs/computer.
//
// `why` and `price` only read, and are also asked about orders that are half filled in. `why` tests again what a form
// has offered: a button's look is no rule. An `apply` that is not const may leave its results in the struct.
#include <functional>
#include <memory>

#include "realm/world/common/ledgers.hpp"
#include "store/records.hpp"

// A figure that the order will move: "驻军 1200 → 3200".
struct Prospect {
  std::string what;
  double now = 0, then = 0;
  double atBest = then;  // where chance decides, and `then` is the least
};

// How the player should take what he is told to expect.
enum class Outlook { good, plain, poor };

struct Price {
  double money = 0;
  const MoneyAccount* account = &moneyAccount::cityDevelopment;  // under which it is booked
  City payee;  // whose treasury gets it; none: it leaves the realm, or `apply` hands it on
  double food = 0;
  const FoodAccount* foodAccount = &::foodAccount::armyUse;
  Stock goods;
  int days = 0;
  std::string gain;                 // what to expect, in words; never a draw
  Outlook outlook = Outlook::good;  // of those words
  std::vector<Prospect> prospects;
  std::string later;  // what the process that it starts will take as it runs, in words
};

// Any such struct, as the form and carryOut see it. It keeps a temporary, and refers to a struct that has a name: that one
// must outlive it.
struct Command {
  std::function<Influence()> payer;
  std::function<std::string()> why = [] { return ""; };
  std::function<Price()> price = [] { return Price(); };
  std::function<std::string()> apply;

  Command() = default;
  template <class Order>
  requires(!std::is_same_v<std::remove_cvref_t<Order>, Command>) && requires(Order order) { order.apply(); }
  Command(Order&& given) {
    const auto order = [&given] {
      if constexpr (std::is_lvalue_reference_v<Order>) return &given;
      else return std::make_shared<Order>(std::move(given));
    }();
    apply = [order] { return order->apply(); };
    if constexpr (requires { order->faction; }) payer = [order] { return order->faction; };
    else if constexpr (requires { order->city; }) payer = [order] { return order->city.influence(); };
    else payer = [order] { return order->army.influence(); };
    if constexpr (requires { order->why(); }) why = [order] { return order->why(); };
    if constexpr (requires { order->price(); }) price = [order] { return order->price(); };
  }
};

// Why it cannot be carried out: the command's own reason, then a lack of money, food or goods. "" when it can.
std::string whyRefused(const Command& command);

struct Outcome {
  bool done = false;
  std::string text;  // the notice, or the refusal
};
// Checks; then takes exactly the price, and applies.
Outcome carryOut(const Command& command);
