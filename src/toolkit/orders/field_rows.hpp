#pragma once
// The rows of a form, one a field. Their buttons are named "field3", "field3_more", "field3_2".
#include "toolkit/orders/amount_control.hpp"
#include "toolkit/orders/field_pickers.hpp"

struct FieldRows {
  std::shared_ptr<const OrderDraft> draft;
  std::function<ChangeField(std::size_t field)> changer;
  AmountControls& amounts;
};

// Gives their height. As far as `room` allows, the first of what a field offers stand open under it, a tap away.
double putFieldRows(const stage::Put& on, double width, double room, const FieldRows& rows);
