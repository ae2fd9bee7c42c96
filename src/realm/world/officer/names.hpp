#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// "曹参、樊哙", and beyond three "曹参、樊哙、周勃等5人".
std::string namesText(const std::vector<Hero>& heroes);
