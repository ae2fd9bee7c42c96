/*
 * Turns what is entered in a form's fields into one order. The constructor copies a given order
 * into the fields, and change() edits one of them; both end in settle(), which rebuilds the order
 * field by field, so that each offer and limit is asked with the earlier fields already written.
 * What is no longer offered is dropped on the way. refusal() then names the first thing that
 * stands against the settled order.
 */
#include "screens/orders/order_draft.hpp"

#include <cmath>

#include "base/lists.hpp"
#include "stage/utf8.hpp"
#include "store/story.hpp"

namespace {

// A choice is dead when it carries a reason against it; it stays in the offer but cannot be
// picked.
bool isAlive(const Choice& choice) { return choice.dead.empty(); }

/// A field for one has its own place; one for several has all from there on.
template <class T> std::vector<T> placesOf(const std::vector<T>& all, std::size_t slot, bool several) {
  // From A, B, C, slot 1 gives B for a field for one, and B, C for one for several. A slot past
  // the end gives nothing.
  if (slot >= all.size()) return {};
  return {all.begin() + slot, several ? all.end() : all.begin() + slot + 1};
}

template <class T> void fillPlaces(std::vector<T>& all, std::size_t slot, bool several, const std::vector<T>& chosen) {
  if (several) {
    // Replaces everything from the slot on: A, B, C with slot 1 and D chosen becomes A, D.
    all.resize(slot);
    all.insert(all.end(), chosen.begin(), chosen.end());
  } else {
    // Grows the list if it is too short, but never cuts it, as later places belong to other
    // fields. Nothing chosen leaves an empty place.
    all.resize(std::max(all.size(), slot + 1));
    all[slot] = chosen.empty() ? T() : chosen.front();
  }
}

}  // namespace

double OrderDraft::Entry::amount() const {
  // The start value stands in until something is entered. The field's least is not applied here;
  // whyIncomplete reports it.
  return std::floor(std::max(0., std::min(value.amount.value_or(limits.start), limits.most)));
}

const Choice* OrderDraft::Entry::find(Id id) const {
  // The pointer leads into the offer and is good only until settle() replaces that.
  const auto found = std::ranges::find(offer, id, &Choice::id);
  return found != offer.end() && isAlive(*found) ? &*found : nullptr;
}

OrderDraft::OrderDraft(OrderForm form, Order given)
    : form_(std::move(form)), given_(std::move(given)), entries_(form_.fields.size()) {
  for (std::size_t field = 0; field < entries_.size(); ++field) takeGiven(field);
  settle();
}

std::size_t OrderDraft::slotOf(std::size_t field) const {
  const auto& fields = form_.fields;
  // Counts the earlier fields of the same kind: in officers, amount, officers, the last one has
  // slot 1.
  return std::ranges::count(fields.begin(), fields.begin() + field, fields[field].kind, &OrderField::kind);
}

void OrderDraft::takeGiven(std::size_t field) {
  FieldValue& value = entries_[field].value;
  const std::size_t slot = slotOf(field);
  const bool several = form_.fields[field].most > 1;
  switch (form_.fields[field].kind) {
    case OrderField::officers:
      for (Hero hero : placesOf(given_.heroes, slot, several)) value.ids.push_back(hero->ID);
      break;
    case OrderField::list: value.ids = placesOf(given_.targets, slot, several); break;
    case OrderField::option: value.option = given_.options.at(slot); break;
    case OrderField::amount:
      // Zero counts as not given, so that the limits' start value applies.
      if (given_.amounts.at(slot) > 0) value.amount = given_.amounts[slot];
      break;
    case OrderField::goods: value.goods = given_.goods; break;
    case OrderField::toggle: value.on = given_.switches.at(slot); break;
    case OrderField::text: value.text = given_.text; break;
    case OrderField::map: break;
  }
}

void OrderDraft::write(std::size_t field, const Entry& entry) {
  const FieldValue& value = entry.value;
  const std::size_t slot = slotOf(field);
  const bool several = form_.fields[field].most > 1;
  switch (form_.fields[field].kind) {
    case OrderField::officers: {
      std::vector<Hero> heroes;
      for (const Id id : value.ids) heroes.push_back(order_.city.story().heroes[id]);
      return fillPlaces(order_.heroes, slot, several, heroes);
    }
    case OrderField::list: return fillPlaces(order_.targets, slot, several, value.ids);
    case OrderField::option: order_.options.at(slot) = value.option; break;
    case OrderField::amount: order_.amounts.at(slot) = entry.amount(); break;
    case OrderField::goods: order_.goods = value.goods; break;
    case OrderField::toggle: order_.switches.at(slot) = value.on; break;
    case OrderField::text: order_.text = value.text; break;
    case OrderField::map: order_.goal = value.goal.value_or(PathChoice()); break;
  }
}

void OrderDraft::change(std::size_t field, const std::function<void(FieldValue&)>& edit) {
  edit(entries_[field].value);
  settle();
}

void OrderDraft::settle() {
  order_ = given_;
  // Blanks all fields first, so that an offer never sees the given value of a field that comes
  // later.
  for (std::size_t field = 0; field < entries_.size(); ++field) write(field, {});
  for (std::size_t field = 0; field < entries_.size(); ++field) {
    const OrderField& asked = form_.fields[field];
    Entry& entry = entries_[field];
    if (asked.offer) entry.offer = asked.offer(order_);
    if (asked.limits) entry.limits = asked.limits(order_);
    // Needs the new offer and limits, and must come before the write, so that only what is still
    // offered reaches the order and the fields after it.
    keepOffered(field);
    write(field, entry);
  }
}

void OrderDraft::keepOffered(std::size_t field) {
  const OrderField& asked = form_.fields[field];
  Entry& entry = entries_[field];
  FieldValue& value = entry.value;
  const auto firstAlive = std::ranges::find_if(entry.offer, isAlive);

  std::erase_if(value.ids, [&](Id id) { return !entry.find(id); });
  if (std::ssize(value.ids) > asked.most) value.ids.resize(asked.most);
  const bool picks = asked.kind == OrderField::officers || asked.kind == OrderField::list;
  // A required field with a single live choice picks it by itself.
  if (picks && asked.least > 0 && std::ranges::count_if(entry.offer, isAlive) == 1) value.ids = {firstAlive->id};

  const bool isOffered =
      value.option >= 0 && value.option < std::ssize(entry.offer) && isAlive(entry.offer[value.option]);
  // Falls back to the first live option, or to 0 if there is none.
  if (!isOffered) value.option = firstAlive == entry.offer.end() ? 0 : int(firstAlive - entry.offer.begin());

  Stock kept;
  // 80 entered with a stock of 50 becomes 50; a good no longer offered is left out.
  for (const auto& [good, count] : value.goods)
    if (const Choice* offered = entry.find(good)) kept.add(good, std::min(count, offered->stock));
  value.goods = kept;
}

std::string OrderDraft::whyNothingOffered(std::size_t field) const {
  const OrderField& asked = form_.fields[field];
  // A field without an offer of its own, such as a text, lacks nothing here. Dead choices alone
  // count as nothing offered.
  if (!asked.offer || std::ranges::any_of(entries_[field].offer, isAlive)) return "";
  return asked.kind == OrderField::officers ? "暂无合适的人选。" : "暂无合适的目标。";
}

std::string OrderDraft::whyIncomplete(std::size_t field) const {
  const OrderField& asked = form_.fields[field];
  const Entry& entry = entries_[field];
  const auto unless = [&](double has, const std::string& plea) { return has < asked.least ? plea : ""; };
  switch (asked.kind) {
    case OrderField::officers: return unless(double(entry.value.ids.size()), "请选择人选。");
    case OrderField::list: return unless(double(entry.value.ids.size()), "请选择目标。");
    case OrderField::goods: return unless(double(entry.value.goods.size()), "请输入数量。");
    case OrderField::text: return unless(double(stage::utf8::length(entry.value.text)), "请输入" + asked.label + "。");
    case OrderField::map: return unless(entry.value.goal.has_value(), "请选择目标。");
    case OrderField::amount: {
      // Where nothing can be entered, the rule knows better what is lacking.
      const std::string lack = entry.limits.most < asked.least && form_.command.why ? form_.command.why(order_) : "";
      // With a least of 100, an amount of 50 gives "不能小于100。" and 0 asks for a number.
      const std::string plea = entry.amount() > 0 ? "不能小于" + std::to_string(asked.least) + "。" : "请输入数量。";
      return unless(entry.amount(), lack.empty() ? plea : lack);
    }
    case OrderField::option:
    case OrderField::toggle: break;
  }
  return "";
}

std::string OrderDraft::refusal() const {
  for (std::size_t field = 0; field < entries_.size(); ++field) {
    // Optional fields cannot hold the order up here; the command's own rule has the last word
    // below.
    if (form_.fields[field].least == 0) continue;
    // In the order of the fields: a later one may offer nothing only because an earlier one is still empty.
    if (std::string why = whyNothingOffered(field); !why.empty()) return why;
    if (std::string why = whyIncomplete(field); !why.empty()) return why;
  }
  return whyRefused(form_.command, order_);
}
