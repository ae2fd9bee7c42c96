#include "store/json_rows.hpp"

static Problem fillField(const Field& field, JsonIn value, void* row) {
  if (value.kind() != JsonIn::text && value.kind() != JsonIn::number) return field.kind->read(value, field.of(row));
  const std::string text = value.kind() == JsonIn::text ? std::string(value.asText()) : value.dump();
  if (value.kind() == JsonIn::number && !field.kind->isText)
    return field.kind->load({.number = value.asNumber()}, field.of(row));
  return field.kind->load({.isText = true, .text = text}, field.of(row));
}

Problem fillRow(const std::vector<Field>& fields, std::string_view json, void* row) {
  Problem problem;
  const auto fill = [&](JsonIn object) {
    if (object.kind() != JsonIn::object) problem = "the row is no object";
    for (std::size_t i = 0; problem.empty() && i < object.size(); ++i) {
      const auto field = std::ranges::find(fields, object.name(i), &Field::name);
      const Problem here = field == fields.end() ? "is no column" : fillField(*field, object[i], row);
      if (!here.empty()) problem = std::string(object.name(i)) + " " + here;
    }
  };
  return readJson(json, fill) ? problem : "the row is broken JSON";
}

Problem addRow(AnyTable& table, std::string_view json) {
  Problem problem;
  const bool kept = table.load([&](void* row) { problem = fillRow(table.fields(), json, row); });
  return kept || !problem.empty() ? problem : "the row has no key";
}
