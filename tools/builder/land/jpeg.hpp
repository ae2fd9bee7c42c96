#pragma once
#include "art/brush/picture.hpp"

namespace builder {

// The map is stored as JPEG because that can be decoded at a half, a quarter or an eighth for next to nothing.
std::string encodeJpeg(const art::Picture&, int quality);

}  // namespace builder
