#include "service/reply.hpp"

#include <rapidjson/document.h>

#include "base/markup.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"

namespace {

constexpr unsigned longestList = 5000;

const rapidjson::Value& json(const void* value) {
  static const rapidjson::Value null;
  return value ? *static_cast<const rapidjson::Value*>(value) : null;
}

}  // namespace

Reply Reply::parse(const std::string& text) {
  const auto document = std::make_shared<rapidjson::Document>();
  document->Parse<rapidjson::kParseIterativeFlag | rapidjson::kParseValidateEncodingFlag>(text.c_str());
  if (document->HasParseError()) return {};
  Reply whole;
  whole.document_ = document;
  return whole.within(static_cast<const rapidjson::Value*>(document.get()));
}

Reply Reply::within(const void* value) const {
  Reply part = *this;
  part.value_ = json(value).IsNull() ? nullptr : value;
  return part;
}

Reply Reply::operator[](const char* member) const {
  const rapidjson::Value& object = json(value_);
  return object.IsObject() && object.HasMember(member) ? within(&object[member]) : Reply();
}

std::vector<Reply> Reply::list() const {
  const rapidjson::Value& array = json(value_);
  std::vector<Reply> all;
  for (unsigned i = 0; array.IsArray() && i < std::min(array.Size(), longestList); ++i)
    all.push_back(within(&array[i]));
  return all;
}

std::vector<std::string> Reply::names() const {
  const rapidjson::Value& object = json(value_);
  std::vector<std::string> all;
  for (unsigned i = 0; object.IsObject() && i < object.MemberCount(); ++i)
    all.emplace_back(object.MemberBegin()[i].name.GetString());
  return all;
}

bool Reply::isTrue() const {
  const rapidjson::Value& value = json(value_);
  if (value.IsNumber()) return value.GetDouble() != 0;
  return value.IsString() ? value.GetStringLength() > 0 : !value.IsNull() && !value.IsFalse();
}

double Reply::number() const {
  const double number = json(value_).IsNumber() ? json(value_).GetDouble() : parseNumber(text());
  return std::isfinite(number) ? number : 0;
}

std::string Reply::text() const {
  const rapidjson::Value& value = json(value_);
  if (value.IsNumber()) return numberText(value.GetDouble());
  return value.IsString() ? std::string(value.GetString(), value.GetStringLength()) : "";
}

std::string Reply::shown(std::size_t longest) const {
  std::string words(firstCharacters(text(), longest));
  std::erase_if(words, [](unsigned char letter) { return letter < ' ' && letter != '\n'; });
  return withoutMarkup(words);
}
