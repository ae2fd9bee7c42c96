#include "screens/battle/fates_text.hpp"

#include <algorithm>

#include "base/text.hpp"
#include "stage/rich.hpp"
#include "stage/theme.hpp"
#include "store/news.hpp"
#include "store/story.hpp"

std::vector<std::string> describeFates(const StoryInfo& story,
                                       const std::function<bool(const OfficerFate&)>& isChosen) {
  struct Heading {
    bool wasPlayers;
    OfficerFate::Kind kind;
    const char* words;
    unsigned colour;
  };
  using namespace stage::theme;
  constexpr Heading headings[] = {
      {true, OfficerFate::captured, "被俘", foe},       {true, OfficerFate::defected, "降敌", foe},
      {true, OfficerFate::retired, "流落民间", foe},    {true, OfficerFate::fled, "逃回", warning},
      {false, OfficerFate::captured, "生擒", friendly}, {false, OfficerFate::slain, "擒斩", friendly},
      {false, OfficerFate::defected, "归降", friendly}, {false, OfficerFate::fled, "走脱", muted},
      {false, OfficerFate::retired, "遁入民间", muted}};
  constexpr size_t mostNames = 5;

  const std::vector<OfficerFate>& fates = story.news.officerFates;
  // Who got away from one fight may be taken in the next.
  const auto isLast = [&](const OfficerFate& fate) {
    return &fate == &*std::ranges::find(fates.rbegin(), fates.rend(), fate.name, &OfficerFate::name);
  };
  std::vector<std::string> parts;
  for (const Heading& heading : headings) {
    std::vector<std::string> names;
    std::ptrdiff_t dear = 0;
    for (const OfficerFate& fate : fates)
      if (fate.wasPlayers == heading.wasPlayers && fate.kind == heading.kind && isChosen(fate) && isLast(fate))
        names.insert(fate.isDear ? names.begin() + dear++ : names.end(), fate.name);
    if (names.empty()) continue;
    const std::string more = names.size() > mostNames ? "等" + std::to_string(names.size()) + "人" : "";
    names.resize(std::min(names.size(), mostNames));
    parts.push_back(stage::coloured(heading.words, heading.colour) + " " +
                    stage::coloured(join(names, "、") + more, pale));
  }
  return parts;
}
