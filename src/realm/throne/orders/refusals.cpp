#include "realm/throne/orders/refusals.hpp"

#include <cmath>

#include "base/number_text.hpp"

std::string firstOf(std::initializer_list<std::string> refusals) {
  for (const std::string& refusal : refusals)
    if (!refusal.empty()) return refusal;
  return "";
}

std::string whyNotWithin(double amount, double least, double most) {
  if (amount != std::floor(amount) || (amount <= 0 && amount < least)) return enterAmount;
  if (amount < least) return "不能小于" + numberText(least) + "。";
  return refuseIf(amount > most, "不能大于" + numberText(std::floor(std::max(0., most))) + "。");
}

std::string whyNotInStock(const Stock& wanted, const Stock& there) {
  for (const auto& [good, count] : wanted) {
    if (count < 1 || count != std::floor(count)) return enterAmount;
    if (count > there.count(good)) return good.text() + "资源不足。";
  }
  return refuseIf(wanted.empty(), chooseSomething);
}
