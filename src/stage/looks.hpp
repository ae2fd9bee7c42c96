#pragma once
// Colour effects on a node and all that hangs on it, and making it fit. A node has one effect: the last one set.
#include "stage/node.hpp"
#include "stage/surface.hpp"

namespace stage {

void setBrightnessFilter(Node& node, double amount = 0);  // added to every channel, -255 to 255
void setContrastFilter(Node& node, double amount = 0);    // -1: all grey, 0: unchanged, 1: doubled
void setSaturationFilter(Node& node, double amount = 0);  // 0: grey, 1: its own colours
void setHueFilter(Node& node, double degrees = 0);
void setMovieRGB(Node& node, double red, double green, double blue);  // adds to each channel
void setMovieColor(Node& node, unsigned colour);                      // all in one colour; transparency stays

// Scales a node on the stage, keeping its shape, until its limiting side measures `share` of the stage's.
void fixWindow(Node& node, double share = 1);

// A picture of a node on the stage, centred on a transparent ground: all of it, or so much that it fills the picture.
Surface getZoomDraw(Node& node, int width, int height, bool whole = true);

}  // namespace stage
