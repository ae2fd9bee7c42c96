#include "toolkit/dialogs/help_page.hpp"

#include "base/files.hpp"
#include "base/folders.hpp"
#include "base/number_text.hpp"
#include "base/numbers.hpp"
#include "base/text.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "toolkit/global/texts.hpp"

namespace {

std::string trimmed(const std::string& text) {
  const auto first = text.find_first_not_of(" \r");
  return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \r") - first + 1);
}

std::string emphasised(std::string text) {
  for (std::size_t begin; (begin = text.find("**")) != text.npos;) {
    const std::size_t end = text.find("**", begin + 2);
    if (end == text.npos) break;
    text.replace(begin, end + 2 - begin, stage::coloured(text.substr(begin + 2, end - begin - 2), stage::theme::own));
  }
  return text;
}

std::vector<std::string> cellsOf(const std::string& line) {
  std::vector<std::string> cells;
  for (const std::string& cell : split(line.substr(1, line.size() - (line.ends_with('|') ? 2 : 1)), '|'))
    cells.push_back(emphasised(trimmed(cell)));
  return cells;
}

std::string textOf(const std::string& name) { return readFile(getFilePath2("texts/help/" + name)).value_or(""); }

std::string fileOfPage(int number) {
  for (const HelpEntry& entry : listHelpPages())
    if (entry.number == number) return entry.file;
  return "";
}

}  // namespace

HelpPage parseHelpPage(const std::string& source) {
  HelpPage page;
  for (const std::string& untrimmed : split(source, '\n')) {
    const std::string line = trimmed(untrimmed);
    if (line.empty()) continue;
    if (line.starts_with("# ")) page.title = line.substr(2);
    else if (line.starts_with("- ")) page.blocks.push_back({HelpBlock::bullet, {emphasised(line.substr(2))}});
    else if (line.starts_with("|-") && !page.blocks.empty()) page.blocks.back().kind = HelpBlock::tableHead;
    else if (line.starts_with("| ")) page.blocks.push_back({HelpBlock::tableRow, cellsOf(line)});
    else page.blocks.push_back({HelpBlock::paragraph, {emphasised(line)}});
  }
  return page;
}

HelpPage loadHelpPage(int number) {
  const std::string file = fileOfPage(number);
  return file.empty() ? HelpPage() : parseHelpPage(textOf(file + ".md"));
}

std::vector<HelpEntry> listHelpPages() {
  std::vector<HelpEntry> pages;
  for (TextLine& line : readTextLines("texts/help/pages.jsonl"))
    pages.push_back({toInt(parseNumber(line["Page"])), line["File"], line["Title"]});
  return pages;
}
