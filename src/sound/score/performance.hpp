// Beats become seconds and tones hertz, a little human: hands drift, phrases swell, sections lean back at their end.
#pragma once
#include "sound/score/score.hpp"

namespace sound {

struct Performance {
  std::vector<Notes> notes;  // for each part of the score
  double seconds = 0;        // without the tail
};

Performance perform(const Score&);

}  // namespace sound
