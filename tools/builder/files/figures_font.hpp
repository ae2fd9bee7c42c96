#pragma once
#include <filesystem>
#include <string>

namespace builder {

// The bytes of the TrueType face "Figures": digits and the signs between them, cut from `source`, a little larger and
// standing on the lines of `textFace`, whose own figures are thin and wide.
std::string cutFiguresFont(const std::filesystem::path& source, const std::filesystem::path& textFace);

}  // namespace builder
