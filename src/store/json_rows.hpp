#pragma once
#include <string_view>

#include "store/table.hpp"

// Rows written by hand: a JSON object with the columns by name. A text or a number is what would stand in the column;
// a list or an object stands for its JSON text or its comma list. Columns that are not named keep their values.

// Says what is wrong: broken JSON, an unknown column, a value that does not fit.
Problem fillRow(const std::vector<Field>& fields, std::string_view json, void* row);

// Adds the row to the table, even when there is a problem.
Problem addRow(AnyTable& table, std::string_view json);
