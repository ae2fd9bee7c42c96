#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>

struct Options {
  std::string scenario;
  std::optional<std::string> faction;
  std::optional<std::uint64_t> seed;
  int rounds = 36;
  std::string save;
  bool isRuled = false, profile = false;
};

inline constexpr const char* usage =
    "simulate SCENARIO [--faction ID [--ruled]] [--rounds N] [--seed N] [--save FILE] [--profile]\n"
    "  SCENARIO   the ID of a scenario, such as Qv03, or the file of a scenario or a save\n"
    "  --faction  the faction to play; GOD only watches, as a new game does without this\n"
    "  --ruled    a ruler of plain sense leads that faction; without this it is left idle\n"
    "  --rounds   how many rounds of ten days to play; a year has 36\n"
    "  --seed     the start of the game's chance; a save has its own\n"
    "  --save     where to save the game afterwards\n"
    "  --profile  also print the time of each step\n";

// Nothing when the words are not what `usage` says.
std::optional<Options> readOptions(std::span<char*> words);
