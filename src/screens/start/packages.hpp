#pragma once
// Data packages: archives that a manifest names, unpacked into the data folder, where they take the place of what the
// build shipped.
#include <functional>
#include <string>

// Offers to download the packages of a manifest that are missing or of another version. Calls `ready` when none is
// due or all have come; a refusal or a failed download ends the application.
void checkDataFiles(const std::string& manifest, std::function<void()> ready);
