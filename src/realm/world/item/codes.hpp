#pragma once
#include "base/id.hpp"

// The StyleID of a treasure.
namespace itemStyle {
constexpr Id weapon = "S1"_id;      // 兵刃
constexpr Id armour = "S2"_id;      // 衣甲
constexpr Id mount = "S3"_id;       // 车马
constexpr Id instrument = "S4"_id;  // 琴乐
constexpr Id book = "S5"_id;        // 典籍
constexpr Id seal = "S6"_id;        // 印玺
constexpr Id jewel = "S7"_id;       // 珠玉
constexpr Id vessel = "S8"_id;      // 彝器
constexpr Id elixir = "S9"_id;      // 灵药
}  // namespace itemStyle
