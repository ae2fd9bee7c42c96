#include "simulate/options.hpp"

#include <charconv>
#include <string_view>

template <class Number> static bool readNumber(std::string_view word, Number& number) {
  const char* const last = word.data() + word.size();
  const auto [end, error] = std::from_chars(word.data(), last, number);
  return error == std::errc() && end == last && !word.starts_with('-');
}

static bool readValue(Options& options, std::string_view name, std::string_view value) {
  if (name == "--rounds") return readNumber(value, options.rounds);
  if (name == "--seed") return readNumber(value, options.seed.emplace());
  if (name == "--faction") options.faction = value;
  else if (name == "--save") options.save = value;
  else return false;
  return true;
}

std::optional<Options> readOptions(std::span<char*> words) {
  Options options;
  for (std::size_t i = 0; i < words.size(); ++i) {
    const std::string_view word = words[i];
    if (word == "--profile") options.profile = true;
    else if (word == "--ruled") options.isRuled = true;
    else if (!word.starts_with("--") && options.scenario.empty()) options.scenario = word;
    else if (++i == words.size() || !readValue(options, word, words[i])) return {};
  }
  if (options.scenario.empty()) return {};
  return options;
}
