#pragma once
// A measure of the council: what is on offer, what is asked, what it costs and does. The offers are worked out when the
// measure is drafted, and hold until it is carried out.
#include <functional>
#include <optional>

#include "base/random.hpp"
#include "realm/throne/council/meeting.hpp"

struct MeasureEntry {
  std::string name;     // the sentence in the list
  std::string subject;  // what question and result call it: its area, city, army or officer
  std::string gain;     // in a word or two, what the sentence does not tell
  double money = 0;
  City city;  // whose treasury gets the money
  Hero hero;  // who is shown with it
  double area = 0, heads = 0;
  double harvest = 0;  // what it costs of the yield
  std::optional<double> order;
  std::function<void()> effect;
};
using MeasureEntries = std::vector<MeasureEntry>;

// These stand for what was chosen: {first} its first subject, {entry} its first sentence, {count}; the sums {money},
// {amount} (the same in 万), {area}, {heads} and {harvest}.
struct MeasureWording {
  std::string one;
  std::string several = "";  // where it differs
};

struct CouncilMeasure {
  enum Payment {
    byEachCity,  // the faction pays, and each entry's city gets its part
    byAnyCity,   // one city, by lot, gets all
    ownWay,      // nothing is paid: the effects see to what money there is
  };
  const char* name;  // in the accounts
  std::string title;
  std::string none;        // said when nothing is on offer
  std::string lacks = "";  // the same on its card, in a dozen characters: what is missing
  MeasureWording question, result;
  bool several = true;
  Payment payment = byEachCity;
  MeasureEntries entries = {};
  std::function<void(const MeasureEntries& chosen)> finish = {};  // after the entries' own effects
};

// "" when something is on offer.
template <CouncilMeasure (*draft)(Influence)> std::string whyNothingOffered(Influence faction) {
  const CouncilMeasure measure = draft(faction);
  return measure.entries.empty() ? measure.lacks : "";
}
std::string getMeasureQuestion(const CouncilMeasure& measure, const MeasureEntries& chosen);
// Takes the money and a point of the agenda, and tells what was done; or changes nothing, and tells why.
std::string enactMeasure(Meeting& meeting, const CouncilMeasure& measure, const MeasureEntries& chosen);

// ---- what several measures share

// For what an offer names by lot. Who only looks at offers draws nothing from the game's own chance, and finds them the
// same when he looks again.
Random lotsFor(Influence faction);

// Its governor, unless he has had his task.
Hero getIdleGovernor(City city);

// A sub-region whose capital the faction holds under an idle governor, and the price of a drive in all its places.
struct AreaDrive {
  std::string name;
  City capital;
  std::vector<City> places;
  double cost;
};
std::vector<AreaDrive> getAreaDrives(Influence faction);

// Work under a measure teaches a governor a level of a skill, one time in ten.
void learnByDoing(Hero governor, std::initializer_list<Id> skills);
