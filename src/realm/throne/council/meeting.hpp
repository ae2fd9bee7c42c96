#pragma once
// The monthly council, while it sits. It is not saved: no turn passes meanwhile.
#include <vector>

#include "store/records.hpp"

struct Meeting {
  Meeting(City seat, std::vector<Hero> present);

  City city;
  std::vector<Hero> attendees;  // but for ruler and counsellor
  int points;                   // of the agenda: each memorial and each measure takes one

  // What happens once a meeting at most.
  std::vector<int> memorialsHeard;
  std::vector<Id> omensExamined, hallsAwarded, governorsRewarded, armiesRewarded;

  Influence faction() const { return city.influence(); }
  StoryInfo& story() const { return city.story(); }
  // Those who have had no task this round.
  std::vector<Hero> idleAttendees() const;
};

// Why nothing more can be debated; "" while it can.
std::string whyNoDebate(const Meeting& meeting);
// It has taken the ruler's round, whatever was decided.
void adjourn(const Meeting& meeting);
