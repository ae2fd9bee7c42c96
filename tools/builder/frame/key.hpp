// What a made thing depends on, as one digest. The same key means the same files: they are made once a machine.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>

namespace builder {

// A value: each call returns a new key that also depends on its argument.
class Key {
 public:
  [[nodiscard]] Key text(std::string_view) const;
  [[nodiscard]] Key number(double) const;
  [[nodiscard]] Key key(const Key& other) const { return text(other.digest); }
  // The bytes of a file, or of all files below a folder. Throws when there is none.
  [[nodiscard]] Key file(const std::filesystem::path&) const;
  // The code, as it was compiled into this program, of all sources whose path begins so: "src/art/people/". Comments and
  // line breaks do not count. Throws when no source matches.
  [[nodiscard]] Key code(std::string_view beginning) const;

  const std::string& hex() const { return digest; }

 private:
  std::string digest = std::string(40, '0');
};

}  // namespace builder
