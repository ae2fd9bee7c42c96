#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <system_error>

// The folder of the running program. What the game ships with lies in its asset/.
std::filesystem::path applicationFolder();

// Where the player keeps his files: the storage root of a desktop.
std::filesystem::path documentsFolder();

// The operating system in a few words.
std::string systemDescription();

enum class Readers { anybody, ownerAlone };
// Writes a file and returns only when its bytes are on the disk.
std::error_code writeThrough(const std::filesystem::path& file, std::string_view bytes,
                             Readers readers = Readers::anybody);

// Makes a new name in this folder survive a power cut, as far as the system can.
void syncFolder(const std::filesystem::path& folder);

// Whether a file manager would leave this file out.
bool isHidden(const std::filesystem::path& file);

// When the player logs out, the display may go before the program is asked to end: X11 then ends it at once, after `act`.
void whenDisplayIsLost(void (*act)());

// For threads that work on pictures: large blocks go back to the system, else the heap of each thread keeps the most that
// it has ever needed.
void returnLargeBlocks();
