#pragma once
#include <optional>
#include <string>
#include <string_view>

// Files under a key: encrypted and authenticated as a whole with AES-128-GCM. A key is a text of 16 bytes.

// The key of the reference databases, the same for everybody.
std::string getMemberInfoCode();

// The key of an account's saves; "" without a serial, and then saves are plain.
std::string getMemberSecretCode(std::string_view memberSerial);

// Throws when the key is no key.
std::string seal(std::string_view plain, std::string_view key);

// Whether these bytes begin like something that seal() made.
bool isSealed(std::string_view bytes);

// Whether they were sealed under this key: it tells a damaged file from that of another account.
bool isSealedUnder(std::string_view bytes, std::string_view key);

// Nothing under another key, or when a single bit was changed.
std::optional<std::string> unseal(std::string_view bytes, std::string_view key);
