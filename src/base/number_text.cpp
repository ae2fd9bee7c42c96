#include "base/number_text.hpp"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

constexpr double wan = 1e4;
constexpr double yi = 1e8;
constexpr double wanYi = 1e12;
constexpr double unitsAbove = 10;  // a unit is used once there are more than ten of it

constexpr const char* digitWords[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"};
constexpr const char* tensWords[] = {"", "十", "廿", "卅", "四十", "五十", "六十", "七十", "八十", "九十"};

}  // namespace

std::string numberText(double value) {
  if (value == 0) return "0";  // of either sign
  return value == std::floor(value) ? fmt::format("{:.0f}", value) : fmt::format("{}", value);
}

std::string fixedText(double value, int decimals) {
  const double scale = std::pow(10, decimals);
  const double rounded = std::round(value * scale) / scale;
  return fmt::format("{:.{}f}", rounded == 0 ? 0 : rounded, decimals);
}

double parseNumber(std::string_view text) {
  while (text.starts_with(' ') || text.starts_with('+')) text.remove_prefix(1);
  while (text.ends_with(' ')) text.remove_suffix(1);
  double value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return error == std::errc() && end == text.data() + text.size() && std::isfinite(value) ? value : NAN;
}

NumberAndUnit doNumber2Object(double value, std::string_view suffix, NumberUnits units) {
  const std::string tail(suffix);
  if (units == NumberUnits::all && value > unitsAbove * yi) return {fixedText(value / yi, 1), "亿" + tail};
  if (value > unitsAbove * wan) return {fixedText(value / wan, 1), "万" + tail};
  return {numberText(value), tail};
}

std::string doNumber(double value, std::string_view suffix, NumberUnits units) {
  const char* sign = value < 0 ? "-" : "";
  const double magnitude = std::abs(value);
  if (units == NumberUnits::all && magnitude > unitsAbove * wanYi)
    return fmt::format("{}{:.1f}万亿{}", sign, std::floor(magnitude / wanYi), suffix);
  const auto [number, unit] = doNumber2Object(magnitude, suffix, units);
  return sign + number + unit;
}

std::string getChineseNumber(int value) {
  value = std::clamp(value, 0, 999);
  std::string words;
  if (value >= 100) words.append(digitWords[value / 100]).append("百");
  words += tensWords[value / 10 % 10];
  if (value % 10 != 0 || value == 0) words += digitWords[value % 10];
  return words;
}

std::string getChineseNumber2(int value) {
  std::string words;
  for (const char digit : std::to_string(value))
    if (digit != '-') words += digitWords[digit - '0'];
  return words;
}
