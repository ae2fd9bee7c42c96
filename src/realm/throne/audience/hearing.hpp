#pragma once
// The requests of envoys and the petitions of lords, which the ruler answers in the emperor's name.
#include "realm/throne/audience/audience.hpp"

inline constexpr int kindsOfRequest = 11, requestForGrain = 1;
inline constexpr int kindsOfPetition = 10, petitionOfAlliance = 8, petitionOfMerits = 9;

bool isForeignPeople(Influence faction);

struct CourtPlea {
  std::string title, words;
  std::string ifGranted, ifRefused;  // what will come of it, in a few words
};
CourtPlea getCourtPlea(const CourtEntry& entry);

struct CourtAnswer {
  std::string reply;   // the emperor's
  std::string result;  // what has come of it, "" for nothing; it also goes into the round's reports
};
// An entry is answered once: a second answer does nothing and says nothing.
CourtAnswer answerAtCourt(const Audience& audience, CourtEntry& entry, bool isGranted);
