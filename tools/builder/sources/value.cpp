/*
 * Turns JSON text into a tree of values and back into text, and keeps with each parsed value the
 * place it came from. One parse shares a single origin among all its nodes, so a failure deep
 * inside a row still names the row's file and line. Lookups go through the members in their
 * written order, and an absent one reads as an empty value unless `at` is used.
 */
#include "builder/sources/value.hpp"

#include <stdexcept>

#include "base/text.hpp"
#include "store/json.hpp"

namespace builder {

Value::Value(JsonIn json, const std::shared_ptr<const std::string>& origin) : origin(origin) {
  switch (json.kind()) {
    case JsonIn::nothing: break;
    case JsonIn::number:
      kind = Kind::number;
      amount = json.asNumber();
      break;
    case JsonIn::text:
      kind = Kind::text;
      words = json.asText();
      break;
    case JsonIn::list:
      kind = Kind::list;
      for (size_t i = 0; i < json.size(); i++) list.push_back(Value(json[i], origin));
      break;
    case JsonIn::object:
      kind = Kind::object;
      for (size_t i = 0; i < json.size(); i++) {
        if ((*this)[json.name(i)].isGiven()) fail(std::string(json.name(i)) + " stands twice");
        named.emplace_back(json.name(i), Value(json[i], origin));
      }
  }
}

Value Value::parse(std::string_view text, const std::string& where) {
  Value value;
  if (!readJson(text, [&](JsonIn json) { value = Value(json, std::make_shared<const std::string>(where)); }))
    throw std::runtime_error(where + ": this is no JSON");
  return value;
}

Value Value::object(const std::string& where, const Members& members) {
  Value value;
  value.kind = Kind::object;
  value.named = members;
  value.origin = std::make_shared<const std::string>(where);
  return value;
}

std::vector<std::string> Value::texts() const {
  // Both "A,B" and ["A","B"] give A and B. A number within a list gives "", since only its words
  // are read.
  std::vector<std::string> all = split(words);
  for (const Value& item : list) all.push_back(item.text());
  return all;
}

const Value& Value::operator[](std::string_view name) const {
  static const Value nothing;
  for (const auto& [key, value] : named)
    if (key == name) return value;
  // One shared empty value, so that a chain like row["a"]["b"] can go on through a missing member.
  // It has no origin; `at` therefore fails on the parent, which can name the place.
  return nothing;
}

const Value& Value::at(std::string_view name) const {
  const Value& member = (*this)[name];
  if (!member.isGiven()) fail("\"" + std::string(name) + "\" is missing");
  return member;
}

const Value& Value::at(size_t index) const {
  if (index >= list.size()) fail(dump() + " is too short a list");
  return list[index];
}

// The reference holds only until another member is added here, which may move them all. A new
// member has no origin of its own.
Value& Value::edit(std::string_view name) {
  kind = Kind::object;
  for (auto& [key, value] : named)
    if (key == name) return value;
  return named.emplace_back(name, Value()).second;
}

void Value::fail(const std::string& why) const { throw std::runtime_error(where() + ": " + why); }

void Value::write(JsonOut& json) const {
  switch (kind) {
    case Kind::nothing: return json.raw("null");
    case Kind::number: return json.number(amount);
    case Kind::text: return json.text(words);
    case Kind::list:
      json.open('[');
      for (const Value& item : list) item.write(json);
      return json.close(']');
    case Kind::object:
      json.open('{');
      for (const auto& [name, value] : named) {
        // An absent member is left out, while an absent item of a list is written as null, so that
        // the items after it keep their index.
        if (!value.isGiven()) continue;
        json.key(name);
        value.write(json);
      }
      return json.close('}');
  }
}

std::string Value::dump() const {
  JsonOut json;
  write(json);
  return json.out;
}

}  // namespace builder
