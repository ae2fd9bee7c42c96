#pragma once
// The typefaces, read once for the whole program from fonts/ among the assets.
#include <string>
#include <vector>

using PangoContext = struct _PangoContext;

namespace stage::type {

constexpr const char *figureFont = "Figures.ttf", *textFont = "LXGWWenKai-Regular.ttf",
                     *boldFont = "LXGWWenKai-Bold.ttf", *brushFont = "MaShanZheng.ttf";

std::string fontFile(const std::string& name);  // empty: there is none
std::vector<std::string> brokenFonts();         // those of the four that are missing or cannot be read

// With the game's own, text looks and measures the same on every machine. The system's also steps in where the
// game's own is broken, so that the player can be told.
enum class Typeface { own, system };
void use(Typeface typeface);
Typeface typeface();

// For setting text in the typeface in use.
PangoContext* context();
const char* families();

}  // namespace stage::type
