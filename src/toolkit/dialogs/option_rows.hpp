#pragma once
// Rows of choices, each with a sentence that tells what the chosen one means.
#include "stage/put.hpp"

struct Option {
  std::string name, caption;  // of its button
  std::string meaning;
  std::function<bool()> isChosen;
  std::function<void()> choose;
};

struct OptionRow {
  std::string sign, title;
  std::vector<Option> options;
};

// An option that writes the value into the field, which must outlive it.
template <class Field, class Value>
Option optionFor(Field& field, Value value, std::string name, std::string caption, std::string meaning) {
  return {std::move(name), std::move(caption), std::move(meaning), [&field, value] { return field == value; },
          [&field, value] { field = value; }};
}

// Shares the holder's height among the rows. Call it once, so that the focus stays where it is.
void putOptionRows(stage::Holder& holder, std::vector<OptionRow> rows, std::function<void()> changed = {});
