#pragma once
// The player's ruler before the emperor: who has come to court, and what he may move there. An audience is never saved.
#include <string>
#include <vector>

#include "realm/throne/decrees/sitting.hpp"

// A faction at court: the envoy of a foreign people, or a lord of the realm.
struct CourtEntry {
  Influence faction;
  bool isEnvoy = false;
  int option = 0;        // which request or petition it brings
  Hero hero;             // its spokesman
  Hero target_hero;      // whose merits a lord praises
  bool isHeard = false;  // only a few of those who have come may speak
  bool isDealtWith = false;
};

struct Audience {
  City city;
  std::vector<Hero> attendants;
  std::vector<CourtEntry> entries;
  bool hasSoughtTalent = false;

  Influence faction() const { return city.influence(); }
  Hero king() const;
  bool isSelfKing() const;
  Hero firstMinister() const;  // speaks for the court: the counsellor, if he is here, or the first who attends
};

// Each of them can move one decree.
inline constexpr int mostAttendants = 5;
// The ruler spends his ten days on it. Draws who comes, and with what.
Audience beginAudience(City city, std::vector<Hero> attendants);

// The envoys, or the lords, who still wait for an answer. The pointers live as long as the audience.
std::vector<CourtEntry*> getWaiting(Audience& audience, bool envoys);

// Power and authority together.
double getCourtStanding(Influence faction);
// What the emperor says first; "" when the ruler is emperor himself.
std::string getEmperorsGreeting(const Audience& audience);

// The standing that must be exceeded.
double getStandingNeeded(DecreeKind kind);
struct DecreeBar {
  std::string words;  // "": it may be moved
  Hero speaker;
};
DecreeBar whyNotMove(const Audience& audience, DecreeKind kind);
DecreeSitting getSitting(const Audience& audience);
// A lord whom a decree has dealt with brings no petition, and is the subject of no other decree.
void noteDecree(Audience& audience, DecreeKind kind, Id lordDealtWith);

// The factions of the realm's own culture, by their contribution to the emperor and then by their authority.
struct LordAtCourt {
  Influence faction;
  double contribution = 0, authority = 0, power = 0;
  double lead = 0;  // of the player's power over his
  double troops = 0;
};
std::vector<LordAtCourt> getLordsAtCourt(const StoryInfo& story);
