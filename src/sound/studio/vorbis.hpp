#pragma once
#include <string>

#include "sound/wave.hpp"

namespace sound {

// The bytes of an Ogg Vorbis file. It plays for exactly as many samples, so a loop keeps its seam.
std::string encodeVorbis(const Stereo&);

}  // namespace sound
