// A JSON value that knows where it was written, for rows and dials on their way into the store.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class JsonIn;
class JsonOut;

namespace builder {

// Reading is lenient: what is absent or of another kind reads as 0, "" or empty. `at` insists.
class Value {
 public:
  using Members = std::vector<std::pair<std::string, Value>>;

  Value() = default;
  Value(double number) : kind(Kind::number), amount(number) {}
  Value(int number) : Value(double(number)) {}
  Value(std::string text) : kind(Kind::text), words(std::move(text)) {}
  Value(const char* text) : Value(std::string(text)) {}
  template <class T> Value(const std::vector<T>& items) : kind(Kind::list), list(items.begin(), items.end()) {}

  // `where`: "content/scenario/hero.jsonl:12". Throws when the text is no JSON.
  static Value parse(std::string_view text, const std::string& where);
  static Value object(const std::string& where, const Members& members = {});

  bool isGiven() const { return kind != Kind::nothing; }
  bool isNumber() const { return kind == Kind::number; }
  double number(double otherwise = 0) const { return isNumber() ? amount : otherwise; }
  int whole() const { return int(amount); }
  const std::string& text() const { return words; }
  std::string textOr(const std::string& otherwise) const { return words.empty() ? otherwise : words; }
  const std::vector<Value>& items() const { return list; }
  // The texts of a list, or the parts of a text between its commas.
  std::vector<std::string> texts() const;
  const Members& members() const { return named; }

  const Value& operator[](std::string_view name) const;
  const Value& at(std::string_view name) const;
  const Value& at(size_t index) const;
  // The member, added if need be; an absent value becomes an object.
  Value& edit(std::string_view name);

  std::string where() const { return origin ? *origin : ""; }
  [[noreturn]] void fail(const std::string& why) const;
  std::string dump() const;

 private:
  enum class Kind { nothing, number, text, list, object };
  Value(JsonIn, const std::shared_ptr<const std::string>& origin);
  void write(JsonOut&) const;

  Kind kind = Kind::nothing;
  double amount = 0;
  std::string words;
  std::vector<Value> list;
  Members named;
  std::shared_ptr<const std::string> origin;
};

}  // namespace builder
