#pragma once
#include <string>
#include <string_view>

// Numbers as the player reads them.

// A whole number without decimals, any other in its shortest form: "12", "0.35".
std::string numberText(double value);

// With exactly that many decimals, halves rounded away from zero: "12.0".
std::string fixedText(double value, int decimals);

// The number that a whole text spells, blanks around it aside; NaN when it spells none.
double parseNumber(std::string_view text);

enum class NumberUnits { upToWan = 1, all = 2 };  // 万 alone, or 万, 亿 and 万亿

// Money, food, people: "100000", "10.0万", "-25.0万两", "15.0亿".
std::string doNumber(double value, std::string_view suffix = {}, NumberUnits units = NumberUnits::all);

struct NumberAndUnit {
  std::string number, unit;
};
// The same in two pieces, up to 亿; a negative value stays plain.
NumberAndUnit doNumber2Object(double value, std::string_view suffix = {}, NumberUnits units = NumberUnits::all);

// 0 to 999 in words: 七, 十五, 廿三, 一百五.
std::string getChineseNumber(int value);

// Digit by digit, without a sign: 一八四.
std::string getChineseNumber2(int value);
