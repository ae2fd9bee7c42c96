#include "realm/affairs/achievements/terms.hpp"

#include "base/number_text.hpp"
#include "base/numbers.hpp"

std::optional<JsonIn> findKey(JsonIn object, std::string_view key) {
  for (std::size_t i = 0; object.kind() == JsonIn::object && i < object.size(); ++i)
    if (object.name(i) == key) return object[i];
  return {};
}

std::vector<JsonIn> elementsOf(JsonIn list) {
  std::vector<JsonIn> elements;
  for (std::size_t i = 0; list.kind() == JsonIn::list && i < list.size(); ++i) elements.push_back(list[i]);
  return elements;
}

std::vector<Id> idsOf(JsonIn value) {
  if (value.kind() == JsonIn::text) return {Id(value.asText())};
  std::vector<Id> ids;
  for (JsonIn element : elementsOf(value)) ids.emplace_back(element.asText());
  return ids;
}

Id idOf(JsonIn value) {
  const std::vector<Id> ids = idsOf(value);
  return ids.empty() ? Id() : ids.front();
}

std::string roundAmount(double amount) {
  if (std::abs(amount) >= 1e8) return numberText(roundTo(amount / 1e8, 2)) + "亿";
  if (std::abs(amount) >= 1e4) return numberText(roundTo(amount / 1e4, 1)) + "万";
  return numberText(roundTo(amount, 3));
}
