#pragma once
#include "sound/score/score.hpp"

namespace sound {

// The piece as it is heard: played, in its room, at its loudness.
Stereo render(const Score&);

}  // namespace sound
