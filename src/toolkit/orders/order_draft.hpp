#pragma once
// An order while it is being filled in: what each field of its form offers and holds. It draws nothing.
#include "toolkit/orders/order_form.hpp"

class OrderDraft {
 public:
  struct Entry {
    FieldValue value;
    Choices offer;
    Limits limits;
    bool isShown = true;
    bool isDecided = false;  // by the player or the opener: nothing is suggested any more
    double amount() const;
    const Choice* find(Id id) const;  // among what can be chosen
  };

  explicit OrderDraft(OrderForm form);
  const OrderForm& form() const { return form_; }
  const Entry& operator[](std::size_t field) const { return entries_[field]; }

  // Later fields lose what they no longer offer, and one that must have its only choice takes it.
  void change(std::size_t field, const std::function<void(FieldValue&)>& edit);
  void settle();  // the same after the game has changed

  std::vector<Hero> officers() const;                      // all who are chosen, in the order of the fields
  std::string whyNothingOffered(std::size_t field) const;  // "": something is
  // Why it cannot be given: nothing on offer (in the rule's words, if it has any), then nothing chosen, then the rule's reasons.
  struct Refusal {
    std::string text;
    bool isPlea = false;  // it only asks for the order to be filled in
  };
  Refusal refusal() const;

 private:
  void keepOffered(std::size_t field);
  std::string orOwnReason(const std::string& plain) const;
  Refusal whyIncomplete(std::size_t field) const;

  OrderForm form_;
  std::vector<Entry> entries_;
};
