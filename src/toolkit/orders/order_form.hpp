#pragma once
// What the player is offered for a command: a field for each member of its struct that he may set.
//
//   void openArmyRecruit(City city, PlayedGame game) {
//     OrderForm form("征兵");
//     auto& order = form.fills(ArmyRecruit{city});
//     form.choice("主事", order.officer, choicesOf(order.recruiters()));
//     form.amount("人数", order.men, [&order] { return Limits{.most = order.mostMen()}; }).in("人");
//     openCommand(form, game);
//   }
//
// What the struct holds at first is what the fields show at first. An offer is fixed, or a function that sees the order
// as far as the fields above have filled it; the order lives as long as the form, so `[&order]` is safe.
#include <memory>

#include "realm/throne/orders/order.hpp"
#include "realm/world/officer/dialogue.hpp"
#include "toolkit/global/path_request.hpp"
#include "toolkit/global/played_game.hpp"
#include "toolkit/orders/choices.hpp"

struct Limits {
  double most = 0;
  double start = 0;  // until the player changes it
};

// Its two leading digits, for a start that nobody has worked out: 173926 gives 170000.
double roundFigure(double amount);

// A value, or a function that gives it anew whenever the order has changed.
template <class T> struct Live : std::function<T()> {
  using std::function<T()>::function;
  Live(T fixed) : std::function<T()>([fixed = std::move(fixed)] { return fixed; }) {}
};

// What one field holds; the members of other kinds stay empty.
struct FieldValue {
  std::vector<Id> ids;  // officers, list
  int option = 0;
  std::optional<double> amount;  // nothing: the start of its limits
  Stock goods;
  bool on = false;
  std::string text;
  std::optional<PathChoice> goal;
};

struct OrderField {
  enum Kind { officers, list, option, amount, goods, toggle, text, map } kind;
  static constexpr int all = 1 << 30;
  std::string label;
  FieldValue given;
  std::function<void(const FieldValue&)> write;  // into its member of the order
  int least = 1, most = 1;
  int suggested = 0;
  Live<Choices> offer;
  Live<Limits> limits;
  std::string note;
  std::vector<PathTarget> targets;
  std::function<std::optional<PathChoice>()> suggestsGoal;  // until the player picks one
  decltype(PathRequest::check) decoratesEnd;                // of each route that is drawn
  std::function<bool()> applies;
  bool isFixed = false;  // it only shows what it offers

  // How many must and may be chosen; of a text, its characters; of an amount only the least counts.
  OrderField& atLeast(int count);
  OrderField& atMost(int count);
  OrderField& optional();  // may be left out, and is at first
  // So many of the first on offer stand chosen until the player chooses. Of officers one does, unless this says 0.
  OrderField& suggests(int count);
  OrderField& in(std::string unit);                 // of an amount
  OrderField& onlyIf(std::function<bool()> holds);  // else it is hidden, and its member is empty
};

class OrderForm {
 public:
  explicit OrderForm(std::string title, std::string picture = "", std::string about = "")
      : title(std::move(title)), about(std::move(about)), picture(std::move(picture)) {}

  // Takes the order that the fields are to fill. Comes first.
  template <class Order> Order& fills(Order order) {
    const auto kept = std::make_shared<Order>(std::move(order));
    order_ = kept;
    command = Command(*kept);
    if constexpr (requires { kept->city; }) place = kept->city;
    return *kept;
  }

  // One of those on offer for a Hero, City, Army, Influence, Item or Id; any number for a vector of them.
  template <class T> OrderField& choice(std::string label, T& member, Live<Choices> offer);
  // An int or an enum gets the place of the option, from 0. Up to five stand open, and one is always chosen.
  template <class T> OrderField& option(std::string label, T& member, Live<Choices> offer) {
    const auto write = [&member](const FieldValue& value) { member = static_cast<T>(value.option); };
    return add({OrderField::option, std::move(label), {.option = static_cast<int>(member)}, write}, std::move(offer));
  }
  OrderField& amount(std::string label, double& member, Live<Limits> limits);
  OrderField& goods(std::string label, Stock& member, Live<Choices> offer);  // any number of kinds, each with its count
  OrderField& toggle(std::string label, bool& member, std::string does = "");
  OrderField& text(std::string label, std::string& member, int longest);
  OrderField& map(std::string label, PathChoice& member,
                  std::vector<PathTarget> targets = {});    // none: all but a point
  OrderField& shows(std::string label, Live<Choices> all);  // whom the command concerns, without a choice

  std::string title;
  std::string about;    // a sentence or two on what the command is good for
  std::string picture;  // a scene for it: "images/event/harvest"
  int help = 0;         // the page that 说明 opens; 0: no such button
  // What one must know to decide, as labels with rich values.
  using Facts = std::vector<std::pair<std::string, std::string>>;
  Live<Facts> facts;
  // For what cannot be undone: the deed, as the question that comes first names it: "罢黜【樊哙】".
  std::function<std::string()> confirms;
  // The first own officer chosen answers with his line for this situation, else the plain one, which is asked for before
  // the order is given; then comes the notice.
  Id answer = situation::obeys;
  Live<std::string> plainAnswer = std::string("臣，遵命！");
  // Shows the outcome in place of that answer, once the form has closed.
  std::function<void(const std::string& notice)> reports;

  Command command;
  City place;  // named in the head, and where routes start: the order's city
  std::vector<OrderField> fields;
  const StoryInfo& story() const;

 private:
  OrderField& add(OrderField field, Live<Choices> offer = {});

  std::shared_ptr<void> order_;
};

void openCommand(OrderForm form, PlayedGame game);
// The `reports` of commands that are given many times a round: these must not wait for a tap each time.
void announceOutcome(const std::string& notice);
// Commands that belong together, as tabs that bear their titles. `first` is the one that shows at first.
void openCommands(std::string title, std::vector<OrderForm> forms, PlayedGame game, std::size_t first = 0);
// For a command that needs no form: says why it is refused, or carries it out and gives the notice.
void giveCommand(const Command& command, PlayedGame game);
