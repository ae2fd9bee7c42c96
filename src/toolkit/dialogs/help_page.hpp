#pragma once
// The pages of the operation help. They are written in a small part of Markdown: paragraphs, "- " lists, tables, **bold**.
#include <string>
#include <vector>

struct HelpBlock {
  enum Kind { paragraph, bullet, tableHead, tableRow } kind = paragraph;
  std::vector<std::string> cells;  // rich; one, but in tables
};

struct HelpPage {
  std::string title;
  std::vector<HelpBlock> blocks;
};

HelpPage parseHelpPage(const std::string& source);

// Empty when there is no such page.
HelpPage loadHelpPage(int number);

struct HelpEntry {
  int number = 0;
  std::string file, title;
};
std::vector<HelpEntry> listHelpPages();
