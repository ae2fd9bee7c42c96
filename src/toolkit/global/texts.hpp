#pragma once
// What the game has to say beside its data.
#include <map>
#include <string>
#include <vector>

// The lines of a file of JSON objects among the assets: their texts and numbers by name, all as texts.
using TextLine = std::map<std::string, std::string>;
std::vector<TextLine> readTextLines(const std::string& asset);

struct GameText {
  std::string Title, Content;
};

// Those of texts/texts.jsonl whose ID begins with the prefix, by the rest of it. It reads the file: ask once for a window.
std::map<std::string, GameText> readTexts(std::string_view prefix);
