#include "builder/frame/key.hpp"

#include <fmt/format.h>

#include <stdexcept>

#include "base/digest.hpp"
#include "builder/frame/disk.hpp"
#include "builder/frame/sources.hpp"

namespace builder {

Key Key::text(std::string_view more) const {
  Key longer;
  longer.digest = sha1(digest + std::string(more));
  return longer;
}

Key Key::number(double value) const { return text(fmt::format("{}", value)); }

Key Key::file(const fs::path& path) const {
  if (!fs::is_directory(path)) return text(readBytes(path));
  Key longer = *this;
  for (const std::string& name : filesBelow(path)) longer = longer.text(name).text(readBytes(path / name));
  return longer;
}

Key Key::code(std::string_view beginning) const {
  std::string digests;
  for (const Source& source : compiledSources())
    if (source.path.starts_with(beginning)) digests += source.digest;
  if (digests.empty()) throw std::logic_error(fmt::format("no source of the builder begins with {}", beginning));
  return text(digests);
}

}  // namespace builder
