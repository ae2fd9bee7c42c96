#pragma once
#include <string>
#include <string_view>

// The SHA-1 digest as 40 lower-case hexadecimal digits. It names and compares things; it protects nothing.
std::string sha1(std::string_view bytes);
// The same for MD5, in 32 digits.
std::string md5(std::string_view bytes);
