#pragma once
#include <functional>

#include "stage/surface.hpp"

// Lets the player look through his folders for a picture, and hands it over shrunk to fit the size. One that is huge,
// broken or no picture is refused with a word, and he may choose again. Cancelling calls nothing.
void choosePictureFile(stage::Size within, std::function<void(stage::Surface)> chosen, int mostMegabytes = 64);
