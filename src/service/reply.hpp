#pragma once
#include <memory>
#include <string>
#include <vector>

// A JSON value from outside. Whatever is missing, or of another kind than asked for, reads as empty.
class Reply {
 public:
  Reply() = default;
  static Reply parse(const std::string& text);  // broken JSON gives nothing

  explicit operator bool() const { return value_; }  // it is there, and not null
  Reply operator[](const char* member) const;
  std::vector<Reply> list() const;
  std::vector<std::string> names() const;  // of its members

  bool isTrue() const;  // anything but nothing, false, 0 and ""
  double number() const;
  std::string text() const;  // of a number, its digits
  // For the screen: at most so many characters, and no markup.
  std::string shown(std::size_t longest = 200) const;

 private:
  Reply within(const void* value) const;
  std::shared_ptr<const void> document_;
  const void* value_ = nullptr;
};
