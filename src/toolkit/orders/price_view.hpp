#pragma once
// What an order costs and what it will bring. Each is put side by side, in as many lines as it takes, and gives their
// height.
#include "realm/throne/orders/order.hpp"
#include "stage/put.hpp"

// Money, food, goods and days; what the payer lacks is red.
double putPrice(const stage::Put& on, double width, const Price& price, Influence payer);
// Words in the colour of what they promise, for rich text.
std::string coloured(const std::string& words, Outlook outlook);
// Both on one panel, each under its label.
double putReckoning(const stage::Put& on, double width, const Price& price, Influence payer);
