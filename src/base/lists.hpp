#pragma once
#include <algorithm>
#include <initializer_list>
#include <vector>

// Questions to short lists, such as the IDs in a record.

template <class List, class T> bool contains(const List& list, const T& value) {
  return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

// isOneOf(hero->IdentityID, {"I2"_id, "I5"_id})
template <class T, class U> constexpr bool isOneOf(const T& value, std::initializer_list<U> choices) {
  return std::find(choices.begin(), choices.end(), value) != choices.end();
}

// Whether two lists have an element in common.
template <class A, class B> bool compareArray(const A& first, const B& second) {
  return std::any_of(std::begin(first), std::end(first), [&](const auto& one) { return contains(second, one); });
}

// Appends what is not there yet, and says whether it did.
template <class T, class U> bool addOnce(std::vector<T>& list, const U& value) {
  if (contains(list, value)) return false;
  list.push_back(value);
  return true;
}

// Takes out the first equal element, and says whether there was one.
template <class T> bool removeFirst(std::vector<T>& list, std::type_identity_t<T> value) {
  const auto found = std::find(list.begin(), list.end(), value);
  if (found == list.end()) return false;
  list.erase(found);
  return true;
}

// Puts an element in, once, or takes it out.
template <class T> void setContained(std::vector<T>& list, std::type_identity_t<T> value, bool isIn) {
  if (isIn) addOnce(list, value);
  else removeFirst(list, value);
}

// The elements that pass a test, in their order.
template <class List, class Test> auto filtered(const List& list, Test passes) {
  constexpr std::size_t few = 16;  // rules ask thousands of times a round, and mostly find no more
  std::vector<std::remove_cvref_t<decltype(*std::begin(list))>> passed;
  for (const auto& one : list) {
    if (!passes(one)) continue;
    if (passed.empty()) passed.reserve(few);
    passed.push_back(one);
  }
  return passed;
}

// The sum of a measure over a list, and its mean; 0 over an empty one.
template <class List, class Measure> double sumOf(const List& list, Measure measure) {
  double sum = 0;
  for (const auto& one : list) sum += measure(one);
  return sum;
}
template <class List, class Measure> double meanOf(const List& list, Measure measure) {
  return std::size(list) == 0 ? 0 : sumOf(list, measure) / static_cast<double>(std::size(list));
}
