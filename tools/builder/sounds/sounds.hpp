#pragma once
#include "builder/frame/step.hpp"

namespace builder {

// sound/music/NAME.ogg from content/music/pieces/NAME.txt, and sound/effect/ from content/music/effects.
void planSounds(Step&);

}  // namespace builder
