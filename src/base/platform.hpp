#pragma once
#include <filesystem>

// The folder of the running program. What the game ships with lies in its asset/.
std::filesystem::path applicationFolder();
