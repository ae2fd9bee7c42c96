/*
 * Keeps a half-filled order consistent. The constructor and each change end in settle, which goes
 * through the fields from top to bottom, trims each value to its present offer and writes it into
 * the order, so that the offers and limits further down are worked out from what stands above.
 * entries_ runs parallel to form_.fields, index for index. refusal reads the settled entries and
 * asks the rules only when the fields are filled.
 */
#include "toolkit/orders/order_draft.hpp"

#include <cmath>

#include "realm/throne/orders/refusals.hpp"
#include "realm/world/faction/faction.hpp"
#include "stage/utf8.hpp"
#include "store/story.hpp"

namespace {

// A choice with words in `dead` stays in the offer but cannot be taken.
bool isAlive(const Choice& choice) { return choice.dead.empty(); }

}  // namespace

// Clamped on reading and never stored back: 80 entered under a most of 30 counts as 30, and as 80
// again once the limit rises. Fractions are cut off, and a negative most gives 0.
double OrderDraft::Entry::amount() const {
  return std::floor(std::max(0., std::min(value.amount.value_or(limits.start), limits.most)));
}

const Choice* OrderDraft::Entry::find(Id id) const {
  const auto found = std::ranges::find(offer, id, &Choice::id);
  return found != offer.end() && isAlive(*found) ? &*found : nullptr;
}

// Only given ids count as decided, so that the suggestion does not replace them.
OrderDraft::OrderDraft(OrderForm form) : form_(std::move(form)) {
  for (const OrderField& field : form_.fields)
    entries_.push_back({.value = field.given, .isDecided = !field.given.ids.empty()});
  settle();
}

// An edit that empties the choice decides it too; else the suggestion would fill it again at once.
void OrderDraft::change(std::size_t field, const std::function<void(FieldValue&)>& edit) {
  if (form_.fields[field].isFixed) return;
  edit(entries_[field].value);
  entries_[field].isDecided = true;
  settle();
}

void OrderDraft::settle() {
  // Empties the members first, so that no offer is worked out from what a lower field stored last
  // time, and a hidden field leaves nothing behind.
  for (const OrderField& field : form_.fields) field.write({});
  for (std::size_t field = 0; field < entries_.size(); ++field) {
    const OrderField& asked = form_.fields[field];
    Entry& entry = entries_[field];
    entry.isShown = !asked.applies || asked.applies();
    // The entry keeps its value while hidden, and has it again when the field comes back.
    if (!entry.isShown) continue;
    if (asked.offer) entry.offer = asked.offer();
    if (asked.limits) entry.limits = asked.limits();
    if (asked.suggestsGoal && !entry.isDecided) entry.value.goal = asked.suggestsGoal();
    keepOffered(field);
    FieldValue settled = entry.value;
    // The copy carries the amount that counts, so the start of the limits reaches the order though
    // nothing was entered.
    settled.amount = entry.amount();
    asked.write(settled);
  }
}

std::vector<Hero> OrderDraft::officers() const {
  std::vector<Hero> heroes;
  for (std::size_t field = 0; field < entries_.size(); ++field)
    if (form_.fields[field].kind == OrderField::officers && entries_[field].isShown)
      for (const Id id : entries_[field].value.ids) heroes.push_back(form_.story().heroes[id]);
  return heroes;
}

// Needs the fresh offer in the entry, so settle calls it after refreshing that and before writing.
void OrderDraft::keepOffered(std::size_t field) {
  const OrderField& asked = form_.fields[field];
  Entry& entry = entries_[field];
  FieldValue& value = entry.value;
  const auto firstAlive = std::ranges::find_if(entry.offer, isAlive);

  // Picked anew each time, so the suggestion follows the offer: with 1 suggested and the first
  // choice dead, the second is taken.
  if (!entry.isDecided) {
    value.ids.clear();
    for (const Choice& choice : entry.offer)
      if (isAlive(choice) && std::ssize(value.ids) < asked.suggested) value.ids.push_back(choice.id);
  }
  // Drops before it cuts: of 4, 7 and 9 with a most of 2, the loss of 4 leaves both others.
  std::erase_if(value.ids, [&](Id id) { return !entry.find(id); });
  if (std::ssize(value.ids) > asked.most) value.ids.resize(asked.most);
  const bool picks = asked.kind == OrderField::officers || asked.kind == OrderField::list;
  // Overrides even what the player has decided. The count of 1 also ensures that firstAlive points
  // at a choice.
  if (picks && asked.least > 0 && std::ranges::count_if(entry.offer, isAlive) == 1) value.ids = {firstAlive->id};

  // An option is a place in the offer, not an id, so it must be in range and alive. Otherwise the
  // first live one is taken, or 0 where there is none.
  const bool isOffered =
      value.option >= 0 && value.option < std::ssize(entry.offer) && isAlive(entry.offer[value.option]);
  if (!isOffered) value.option = firstAlive == entry.offer.end() ? 0 : int(firstAlive - entry.offer.begin());

  // Counts are capped by the stock on offer: 50 wanted of 30 leaves 30. Goods no longer offered
  // drop out.
  Stock kept;
  for (const auto& [good, count] : value.goods)
    if (const Choice* offered = entry.find(good)) kept.add(good, std::min(count, offered->stock));
  value.goods = kept;
}

std::string OrderDraft::whyNothingOffered(std::size_t field) const {
  const OrderField& asked = form_.fields[field];
  if (!asked.offer || std::ranges::any_of(entries_[field].offer, isAlive)) return "";
  return asked.kind == OrderField::officers ? nobodyFits : nothingFits;
}

// Where nothing can be chosen or entered, the rule may know better what is lacking.
std::string OrderDraft::orOwnReason(const std::string& plain) const {
  const std::string own = form_.command.why();
  return own.empty() ? plain : own;
}

OrderDraft::Refusal OrderDraft::whyIncomplete(std::size_t field) const {
  const OrderField& asked = form_.fields[field];
  const Entry& entry = entries_[field];
  const auto unless = [&](double has, const std::string& plea) {
    return has < asked.least ? Refusal{plea, true} : Refusal();
  };
  switch (asked.kind) {
    case OrderField::officers: return unless(double(entry.value.ids.size()), chooseSomebody);
    case OrderField::list: return unless(double(entry.value.ids.size()), chooseSomething);
    case OrderField::goods: return unless(double(entry.value.goods.size()), chooseSomething);
    case OrderField::text: return unless(double(stage::utf8::length(entry.value.text)), "请输入" + asked.label + "。");
    case OrderField::map: return unless(entry.value.goal.has_value(), chooseSomething);
    case OrderField::amount: {
      const std::string plea = entry.amount() > 0 ? "不能小于" + std::to_string(asked.least) + "。" : enterAmount;
      // When even the most is below the least, no entry can help, so this is no mere plea. With a
      // least of 100, a most of 60 is refused outright, while 40 entered under a most of 500 only
      // asks for more.
      if (entry.limits.most < asked.least) return {orOwnReason(plea)};
      return unless(entry.amount(), plea);
    }
    case OrderField::option:
    case OrderField::toggle: break;
  }
  return {};
}

// An empty text in the result means that the order can be given.
OrderDraft::Refusal OrderDraft::refusal() const {
  if (!isInfluence2Player(form_.command.payer())) return {"此地不归我方管辖。"};
  for (std::size_t field = 0; field < entries_.size(); ++field) {
    if (form_.fields[field].least == 0 || !entries_[field].isShown) continue;
    // In the order of the fields: a later one may offer nothing only because an earlier one is still empty.
    if (const std::string why = whyNothingOffered(field); !why.empty()) return {orOwnReason(why)};
    if (const Refusal why = whyIncomplete(field); !why.text.empty()) return why;
  }
  return {whyRefused(form_.command)};
}
