#pragma once
// An order to an army in the field, judged but not yet given. Judging only reads.
#include <functional>
#include <string>

#include "store/records.hpp"

struct Saying {
  std::string text;  // "": nothing is said
  Hero speaker;      // none: the counsellor
  Id situation;      // when the speaker has a line for it, he says that instead
};

struct FieldOrder {
  Saying refusal;              // when there is no `give`
  Saying question;             // to be answered with yes first
  std::function<void()> give;  // changes the records
  Saying reply;
};

inline FieldOrder refuse(std::string text, Hero speaker = {}) { return {.refusal = {std::move(text), speaker}}; }

// Why an army takes no orders at all, or none that need a leader; "" when it does.
std::string whyNoOrders(Army army);
std::string whyNoLeadersOrders(Army army);
// The same for orders that take the leader's whole round.
std::string whyNoLeadersTask(Army army);
