#pragma once
// Which dialog a field of a form opens.
#include "toolkit/orders/order_draft.hpp"

// Changes one field of the draft, as long as its form is open.
using ChangeField = std::function<void(const std::function<void(FieldValue&)>& edit)>;

// Says so instead when the field offers nothing.
void openPicker(const std::shared_ptr<const OrderDraft>& draft, std::size_t field, const ChangeField& change);
