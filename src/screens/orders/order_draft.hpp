#pragma once
// An order while it is being filled in: what each field of its form offers and holds. It draws nothing.
#include "screens/orders/order_form.hpp"

/// What one field holds; the members of other kinds stay empty.
struct FieldValue {
  std::vector<Id> ids;  // officers, list
  int option = 0;
  std::optional<double> amount;  // nothing: the start of its limits
  Stock goods;
  bool on = false;
  std::string text;
  std::optional<PathChoice> goal;
};

class OrderDraft {
 public:
  struct Entry {
    FieldValue value;
    Choices offer;
    Limits limits;
    double amount() const;
    const Choice* find(Id id) const;  // among what can be chosen
  };

  OrderDraft(OrderForm form, Order given);
  const OrderForm& form() const { return form_; }
  const Order& order() const { return order_; }
  const Entry& operator[](std::size_t field) const { return entries_[field]; }

  /// Later fields lose what they no longer offer, and one that must have its only choice takes it.
  void change(std::size_t field, const std::function<void(FieldValue&)>& edit);
  void settle();  // the same after the game has changed

  std::string whyNothingOffered(std::size_t field) const;  // "": something is
  /// Why it cannot be given: nothing on offer, then nothing chosen, then the rule's reasons.
  std::string refusal() const;

 private:
  std::size_t slotOf(std::size_t field) const;  // how many fields of its kind stand above it
  void takeGiven(std::size_t field);
  void keepOffered(std::size_t field);
  void write(std::size_t field, const Entry& entry);
  std::string whyIncomplete(std::size_t field) const;

  OrderForm form_;
  Order given_, order_;
  std::vector<Entry> entries_;
};
