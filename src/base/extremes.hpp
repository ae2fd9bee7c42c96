#pragma once
#include <algorithm>
#include <iterator>
#include <type_traits>

// The first element of the greatest or the least measure; none, a T(), of an empty list.

template <class List, class Measure> auto greatestOf(const List& list, Measure measure) {
  using T = std::remove_cvref_t<decltype(*std::begin(list))>;
  return std::size(list) == 0 ? T() : *std::ranges::max_element(list, {}, measure);
}

template <class List, class Measure> auto leastOf(const List& list, Measure measure) {
  using T = std::remove_cvref_t<decltype(*std::begin(list))>;
  return std::size(list) == 0 ? T() : *std::ranges::min_element(list, {}, measure);
}
