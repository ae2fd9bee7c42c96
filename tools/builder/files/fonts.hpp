#pragma once
#include "builder/frame/step.hpp"

namespace builder {

// fonts/: LXGW WenKai for text, Ma Shan Zheng for names and titles, the figures cut from Linux Biolinum, and licences.
void planFonts(Step&);
// The files of the typefaces that pictures are lettered in, wherever they lie before they become assets.
std::vector<fs::path> letteringFonts(const fs::path& contentFonts);

}  // namespace builder
