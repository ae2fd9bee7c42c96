#pragma once
// Calling off what has been set going.
#include "toolkit/orders/order_form.hpp"

// Asks first; `what` names it in the question.
void askToStop(Action action, const std::string& what, PlayedGame game);

// A tab for the window that started them. `running` holds the actions' IDs.
OrderForm stoppingForm(const OrderForm& starting, Choices running);
