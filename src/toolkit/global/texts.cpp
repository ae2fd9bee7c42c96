/*
 * Reads asset files that hold one JSON object per line into maps of texts, and picks the game's
 * texts from one of them by the beginning of their ID.
 */
#include "toolkit/global/texts.hpp"

#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/text.hpp"
#include "store/json.hpp"

std::vector<TextLine> readTextLines(const std::string& asset) {
  std::vector<TextLine> lines;
  const auto take = [&](JsonIn object) {
    if (object.kind() != JsonIn::object || object.isEmpty()) return;
    TextLine& line = lines.emplace_back();
    for (size_t i = 0; i < object.size(); ++i)
      line[std::string(object.name(i))] =
          object[i].kind() == JsonIn::text ? std::string(object[i].asText()) : object[i].dump();
  };
  // A missing file reads as empty text.
  for (const std::string& line : split(readFile(getFilePath2(asset)).value_or(""), '\n')) readJson(line, take);
  return lines;
}

std::map<std::string, GameText> readTexts(std::string_view prefix) {
  std::map<std::string, GameText> found;
  for (TextLine& line : readTextLines("texts/texts.jsonl"))
    if (line["ID"].starts_with(prefix)) found[line["ID"].substr(prefix.size())] = {line["Title"], line["Content"]};
  return found;
}
