#pragma once
// One of 36 colours for a faction's flag or for its name, as it keeps them: "0x003399".
#include <functional>
#include <string>

enum class Palette { flag, name };
void pickColour(Palette palette, std::function<void(const std::string&)> picked);
