#pragma once
// Six halls, each for one kind of merit. A faction has those whose buildings stand in its cities.
#include <span>

#include "realm/throne/council/meeting.hpp"

struct Laureate {
  Hero hero;
  double score;
  double share = 0;  // of the best one's score
};

struct MeritHall {
  Id look;
  const char *name, *honours;
  std::size_t places;
  std::vector<Laureate> (*candidates)(Influence);
};

std::span<const MeritHall> getMeritHalls();
bool hasMeritHall(Influence faction, const MeritHall& hall);
// The best first.
std::vector<Laureate> getLaureates(Influence faction, const MeritHall& hall);
// In the first month, once a meeting: merit and favour by their shares. Tells that it is done, or why not.
std::string whyNoHallAward(const Meeting& meeting, const MeritHall* hall);
std::string awardMeritHall(Meeting& meeting, const MeritHall* hall);
