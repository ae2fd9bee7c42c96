#pragma once
#include <string>
#include <string_view>

// The version that saves, settings and the account service know this build by.
std::string getGameVersion();

// 1: `other` is newer than `version`; -1: older; 0: the same. Parts are weighed, not compared: 1.3.0 equals 1.2.10.
int compareVersion(std::string_view version, std::string_view other);
