/*
 * Finds help texts by topic and hangs them on pieces as tips, or as descriptions that open at a
 * click. The texts are read once, at the first lookup, and stay for the rest of the run, so the
 * callbacks can hold references into them.
 */
#include "toolkit/dialogs/pop_help.hpp"

#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/tip.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/texts.hpp"

using namespace stage;

namespace {

struct PopHelp {
  std::string page;
  Tip tip;
};

const PopHelp& popHelpOn(const std::string& topic) {
  static const auto byTopic = [] {
    std::map<std::string, PopHelp> read;
    // Where a topic occurs twice, the later line replaces the earlier.
    for (TextLine& line : readTextLines("texts/pophelp.jsonl"))
      read[line["Topic"]] = {line["Page"], {line["Title"], line["Content"]}};
    return read;
  }();
  // Stands for unknown topics, which are also reported. Its text is empty, so no tip card comes
  // up.
  static const PopHelp none;
  if (const auto found = byTopic.find(topic); found != byTopic.end()) return found->second;
  global().myStage.fault("texts/pophelp.jsonl: no topic \"" + topic + "\"");
  return none;
}

}  // namespace

void explain(Node& piece, const std::string& topic) {
  addTip(piece, [&help = popHelpOn(topic)] { return help.tip; });
}

void putHelpSpot(const Put& on, Box box, const std::string& topic) {
  const PopHelp& help = popHelpOn(topic);
  Node& spot = on.on.add(std::make_shared<Piece>(box.w, box.h), box.x, box.y);
  spot.rename("a" + help.page);
  spot.on(On::click, [&help](Event&) { openDescription({help.tip.title, help.tip.text, true}); });
  explain(spot, topic);
}
