#pragma once
#include <string>

#include "stage/surface.hpp"

// The text as a QR code of at most `size` pixels, with a narrow white border and a grey strip at its right.
// Nothing for an empty text, or one that is too long for a code or for that size.
stage::Surface makeQRCode(const std::string& text, int size);
