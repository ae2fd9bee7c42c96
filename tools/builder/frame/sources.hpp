// What the builder knows of its own sources. Written by cmake/SourceDigests.cmake at every build, so that a builder
// which is older than the checkout cannot file its work under the keys of newer code.
#pragma once
#include <span>
#include <string_view>

namespace builder {

struct Source {
  std::string_view path, digest;
};
std::span<const Source> compiledSources();
// The checkout that this program was built from.
std::string_view checkoutFolder();

}  // namespace builder
