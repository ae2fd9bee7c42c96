#include "store/dialogue.hpp"

#include "base/lists.hpp"

// What a line leaves empty fits everybody.
static bool fits(std::string_view asked, std::string_view given) { return asked.empty() || asked == given; }
static bool fits(std::string_view asked, bool given) { return asked.empty() || asked == (given ? "1" : "0"); }
static bool fits(const std::vector<Id>& asked, Id given) { return asked.empty() || contains(asked, given); }

std::vector<const DialogRow*> getHeroDialog(const StoryInfo& story, const SpeakerTraits& speaker) {
  return story.reference.hero_dialog.where([&](const DialogRow& line) {
    return line.Type == speaker.type && (!line.CultureID || line.CultureID == speaker.culture) &&
           fits(line.isLeader, speaker.isLeader) && fits(line.Sex, speaker.sex) && fits(line.isWife, speaker.isWife) &&
           fits(line.Personality, speaker.personality) && fits(line.Ambition, speaker.ambition) &&
           fits(line.Quality, speaker.quality);
  });
}
