/*
 * Ties the members of a command's struct to form fields. Each builder makes a writer, and those
 * that fill a member hold it by reference, so the order kept by fills must live as long as the
 * field. fills comes first, because a choice looks up its records through story(), which needs the
 * place or the payer. Builders end in add and return the new field, so that atLeast, in and the
 * like can be chained.
 */
#include "toolkit/orders/order_form.hpp"

#include <cmath>

#include "store/story.hpp"

namespace {

// With its twin for records, lets one choiceFor serve plain ids and records alike.
Id idOf(Id id) { return id; }
template <class T> Id idOf(T record) { return record->ID; }

// The way back from an id to the record; a T that is none of these types must be the Id itself.
template <class T> T lookUp(const StoryInfo& story, Id id) {
  if constexpr (std::is_same_v<T, Hero>) return story.heroes[id];
  else if constexpr (std::is_same_v<T, City>) return story.cities[id];
  else if constexpr (std::is_same_v<T, Army>) return story.armies[id];
  else if constexpr (std::is_same_v<T, Influence>) return story.influences[id];
  else if constexpr (std::is_same_v<T, Item>) return story.items[id];
  else return id;
}

// The bool becomes the count: 1 officer is suggested at first, but 0 of anything else.
template <class T> OrderField emptyChoice(std::string label) {
  constexpr bool ofPeople = std::is_same_v<T, Hero>;
  return {.kind = ofPeople ? OrderField::officers : OrderField::list, .label = std::move(label), .suggested = ofPeople};
}

// A null record or an id of 0 counts as no choice. In return, an empty choice writes T(), which is
// what settle relies on to clear the member.
template <class T> OrderField choiceFor(const StoryInfo& story, std::string label, T& member) {
  OrderField field = emptyChoice<T>(std::move(label));
  if (member) field.given.ids = {idOf(member)};
  field.write = [&member, &story](const FieldValue& value) {
    member = value.ids.empty() ? T() : lookUp<T>(story, value.ids.front());
  };
  return field;
}

// Writing replaces the whole vector and keeps the order in which the ids stand.
template <class T> OrderField choiceFor(const StoryInfo& story, std::string label, std::vector<T>& member) {
  OrderField field = emptyChoice<T>(std::move(label));
  field.most = OrderField::all;
  for (T one : member) field.given.ids.push_back(idOf(one));
  field.write = [&member, &story](const FieldValue& value) {
    member.clear();
    for (const Id id : value.ids) member.push_back(lookUp<T>(story, id));
  };
  return field;
}

}  // namespace

// 4567 has a logarithm of about 3.66, so the unit is 10 to the power 3 - 1, or 100, and the result
// 4500. The floor of 10 under the logarithm keeps the unit at 1 or more: 7.8 gives 7, and 0 gives
// 0.
double roundFigure(double amount) {
  const double unit = std::pow(10, std::floor(std::log10(std::max(10., amount))) - 1);
  return std::floor(amount / unit) * unit;
}

OrderField& OrderField::atLeast(int count) {
  least = count;
  return *this;
}

OrderField& OrderField::atMost(int count) {
  most = count;
  return *this;
}

// The 0 suggested matters for officers, of whom one would otherwise stand chosen.
OrderField& OrderField::optional() { return atLeast(0).suggests(0); }

OrderField& OrderField::suggests(int count) {
  suggested = count;
  return *this;
}

OrderField& OrderField::in(std::string unit) {
  note = std::move(unit);
  return *this;
}

OrderField& OrderField::onlyIf(std::function<bool()> holds) {
  applies = std::move(holds);
  return *this;
}

// An order without a city, or with none set, falls back on its payer.
const StoryInfo& OrderForm::story() const { return place ? place.story() : command.payer().story(); }

// The reference points into the vector `fields` and may dangle once another field is added, so
// finish the chain before the next builder call.
OrderField& OrderForm::add(OrderField field, Live<Choices> offer) {
  field.offer = std::move(offer);
  return fields.emplace_back(std::move(field));
}

// The type of the member picks the overload of choiceFor: a vector takes any number, a single
// record or id at most one.
template <class T> OrderField& OrderForm::choice(std::string label, T& member, Live<Choices> offer) {
  return add(choiceFor(story(), std::move(label), member), std::move(offer));
}
// The template's body is in this source file only, so a member type that is missing from this list
// compiles elsewhere but fails to link.
template OrderField& OrderForm::choice(std::string, Hero&, Live<Choices>);
template OrderField& OrderForm::choice(std::string, std::vector<Hero>&, Live<Choices>);
template OrderField& OrderForm::choice(std::string, City&, Live<Choices>);
template OrderField& OrderForm::choice(std::string, std::vector<City>&, Live<Choices>);
template OrderField& OrderForm::choice(std::string, Army&, Live<Choices>);
template OrderField& OrderForm::choice(std::string, std::vector<Army>&, Live<Choices>);
template OrderField& OrderForm::choice(std::string, Influence&, Live<Choices>);
template OrderField& OrderForm::choice(std::string, std::vector<Influence>&, Live<Choices>);
template OrderField& OrderForm::choice(std::string, Item&, Live<Choices>);
template OrderField& OrderForm::choice(std::string, std::vector<Item>&, Live<Choices>);
template OrderField& OrderForm::choice(std::string, Id&, Live<Choices>);
template OrderField& OrderForm::choice(std::string, std::vector<Id>&, Live<Choices>);

// 0 or less in the member means that nothing is entered yet, so the field shows the start of its
// limits instead.
OrderField& OrderForm::amount(std::string label, double& member, Live<Limits> limits) {
  return add({.kind = OrderField::amount,
              .label = std::move(label),
              .given = {.amount = member > 0 ? std::optional(member) : std::nullopt},
              .write = [&member](const FieldValue& value) { member = value.amount.value_or(0); },
              .limits = std::move(limits)});
}

OrderField& OrderForm::goods(std::string label, Stock& member, Live<Choices> offer) {
  const auto write = [&member](const FieldValue& value) { member = value.goods; };
  return add({OrderField::goods, std::move(label), {.goods = member}, write}, std::move(offer)).atMost(OrderField::all);
}

OrderField& OrderForm::toggle(std::string label, bool& member, std::string does) {
  const auto write = [&member](const FieldValue& value) { member = value.on; };
  return add({OrderField::toggle, std::move(label), {.on = member}, write}).in(std::move(does));
}

// The least stays at 1, so an empty text is refused unless the caller adds optional().
OrderField& OrderForm::text(std::string label, std::string& member, int longest) {
  const auto write = [&member](const FieldValue& value) { member = value.text; };
  return add({OrderField::text, std::move(label), {.text = member}, write}).atMost(longest);
}

// With no goal picked the member becomes an empty PathChoice.
OrderField& OrderForm::map(std::string label, PathChoice& member, std::vector<PathTarget> targets) {
  return add({.kind = OrderField::map,
              .label = std::move(label),
              .write = [&member](const FieldValue& value) { member = value.goal.value_or(PathChoice()); },
              .targets = std::move(targets)});
}

// The writer does nothing but must exist, since settle calls it on each field and an empty
// std::function would throw. A least of 0 lets refusal skip the field, and suggesting `all` puts
// the live choices on offer into its ids.
OrderField& OrderForm::shows(std::string label, Live<Choices> all) {
  const OrderField field{
      .kind = OrderField::list, .label = std::move(label), .write = [](const FieldValue&) {}, .isFixed = true};
  return add(field, std::move(all)).atLeast(0).atMost(OrderField::all).suggests(OrderField::all);
}
