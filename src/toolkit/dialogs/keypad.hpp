#pragma once
// Asks for an amount. Every key keeps it within its limits, and says so when it had to.
#include <functional>
#include <string>

struct AmountRequest {
  double max = 0, min = 0;
  double reset = 0;  // shown at first, and again by 重置
  std::string title = "请输入数量";
};
void askForAmount(AmountRequest request, std::function<void(double)> confirmed);

// The round step by which wheel and buttons go through such an amount: 1 up to 100, 100 up to 10000.
double amountStep(double max);
