#pragma once
#include <string>

#include "store/records.hpp"

// Who speaks to the player, and in what words.

// Nameless people for messages that no officer speaks.
enum class Nameless {
  official = 1,
  attendant,
  secondAttendant,
  gatekeeper,
  merchant,
  secondMerchant,
  farmer,
  artisan,
  shopkeeper,
  captain,
  clerk,
};
// A record that holds only a title for a name and a portrait, and belongs to no game. Nobody for any other number.
Hero getHeroImage(Nameless speaker);
// Who speaks a queued message: the officer of that ID, or one of the nameless.
Hero getSpeaker(const StoryInfo& story, Id id);

// What officers have lines of their own for: the Type of the rows of hero_dialog.
namespace situation {
constexpr Id obeys = "S2"_id, takesOffice = "S9"_id, beginsToBuild = "S91"_id, challengesToDuel = "S99"_id;
constexpr Id declinesLeague = "S22"_id, declinesSubmission = "S35"_id, refusesToSubmit = "S36"_id;
constexpr Id isPutToDeath = "S79"_id, grantsRansom = "S87"_id, refusesRequest = "S88"_id;
}  // namespace situation

struct SpokenLine {
  std::string text, voice;  // voice: the sound to play with it, or ""
};
// What he says in one of them: a line that fits his standing, character and culture, else the fallback.
// Windows use toolkit/officers/speech.hpp, which also plays the voice and leaves the game's own chance alone.
SpokenLine getHeroDialog(Hero hero, Id situation, Random& random, std::string fallback = "");
