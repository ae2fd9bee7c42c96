// Plays the game by script, without a display. The commands: stage/driver.hpp and screens/start/play.hpp.
#include <fmt/format.h>

#include <charconv>
#include <fstream>
#include <iostream>
#include <optional>
#include <span>

#include "base/lists.hpp"
#include "stopwatch.hpp"

namespace {

constexpr const char* usage =
    "drive [--size WxH] [--seed N] [--data DIR] [--times] [--album DIR] [SCRIPT...]\n"
    "Without a script the commands come from standard input; without DIR nothing that the game writes is kept.\n"
    "--times: how long each window took to open, and the longest frames.\n"
    "--album: a picture of each window that opens, named by its class and title.\n";

struct Options {
  stage::Size size{1920, 1080};
  std::uint64_t seed = 1;
  std::string data, album;
  std::vector<std::string> scripts;
  bool times = false;
};

std::uint64_t parseSeed(const std::string& text) {
  std::uint64_t seed = 0;
  const char* end = text.data() + text.size();
  const auto read = std::from_chars(text.data(), end, seed);
  if (read.ec != std::errc() || read.ptr != end) throw std::runtime_error("a seed is a whole number");
  return seed;
}

Options parseOptions(std::span<char*> words) {
  Options options;
  for (size_t i = 0; i < words.size(); ++i) {
    const std::string word = words[i];
    const bool hasValue = i + 1 < words.size();
    if (word == "--size" && hasValue) options.size = stage::parseSize(words[++i]);
    else if (word == "--seed" && hasValue) options.seed = parseSeed(words[++i]);
    else if (word == "--data" && hasValue) options.data = words[++i];
    else if (word == "--album" && hasValue) options.album = words[++i];
    else if (word == "--times") options.times = true;
    else if (!word.starts_with('-')) options.scripts.push_back(word);
    else throw std::runtime_error("not understood: " + word);
  }
  return options;
}

// After each command that leads to a window not in the folder yet, its picture is taken, once all has faded in.
void keepAlbum(Play& play, const std::string& folder) {
  for (auto& [name, command] : play.driver.commands) {
    if (isOneOf(name, {"shot", "pieces", "wait"})) continue;
    command = [&play, folder, act = command](const std::string& rest) {
      act(rest);
      play.driver.settle();
      const std::vector<stage::Ref> windows = windowsOn(play.host.stage());
      if (windows.empty()) return;
      const std::string file = fmt::format("{}/{}.png", folder, nameOf(*windows.back()));
      if (!std::filesystem::exists(file)) play.driver.step("wait 300") && play.driver.step("shot " + file);
    };
  }
}

bool play(const Options& options, std::istream& script, const std::string& name, Stopwatch* stopwatch) {
  std::optional<TemporaryFolder> scratch;
  const auto root = options.data.empty() ? scratch.emplace().path() : std::filesystem::absolute(options.data);
  Play play({.storageRoot = root, .seed = options.seed, .timesItsWork = options.times}, options.size);
  if (stopwatch) stopwatch->watch(play);
  if (!options.album.empty()) keepAlbum(play, options.album);
  const bool played = play.driver.play(script, name);
  if (!played) std::cerr << play.driver.why() << '\n';
  return played;
}

int drive(const Options& options) {
  Stopwatch stopwatch;
  Stopwatch* const used = options.times ? &stopwatch : nullptr;
  bool played = true;
  if (options.scripts.empty()) played = play(options, std::cin, "input", used);
  for (const std::string& script : options.scripts) {
    std::ifstream file(script);
    if (!file) throw std::runtime_error("no script " + script);
    played &= play(options, file, script, used);
  }
  if (used) stopwatch.print();
  return played ? 0 : 1;
}

}  // namespace

int main(int count, char** words) {
  try {
    return drive(parseOptions(std::span(words, size_t(count)).subspan(1)));
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n' << usage;
    return 2;
  }
}
