#pragma once
// What can be moved before the emperor. A decree is data: the choices it asks for, its words and its deed. The window
// and the tests fill the same Motion. A new decree is a function that describes it and a row in decree.cpp.
#include <array>
#include <functional>
#include <optional>
#include <string>

#include "realm/throne/decrees/sitting.hpp"

struct DecreeOffer {
  std::string name;
  Id id;
  double value = 0;
  std::optional<double> order;  // none: by name
  std::string note;
  std::string unfit;  // why it cannot be chosen
};
using DecreeOffers = std::vector<DecreeOffer>;

struct Motion {
  static constexpr int mostChoices = 3;

  DecreeKind kind;
  DecreeSitting sitting;
  Hero proposer;
  std::array<DecreeOffers, mostChoices> chosen;

  Influence faction() const { return sitting.city.influence(); }
  StoryInfo& story() const { return sitting.city.story(); }
  bool has(int choice) const { return !chosen[choice].empty(); }
  // The first that stands chosen there; empty while none does.
  DecreeOffer pick(int choice) const { return has(choice) ? chosen[choice].front() : DecreeOffer(); }
  Influence lord(int choice) const;
  City city(int choice) const;
  Hero hero(int choice) const;
};

using MotionText = std::function<std::string(const Motion&)>;

struct DecreeChoice {
  enum Way { one, several, officer, stateName, fixed };
  static constexpr int proposer = -1, nothing = -2, all = 1 << 30;

  std::string label, title;  // the title of its picker; of a fixed one, what it shows
  std::string missing;       // said when it was left out; "": it may be
  Way way = one;
  int follows = nothing;                              // is dropped whenever that one is chosen anew
  std::function<DecreeOffers(const Motion&)> offers;  // the most sensible first
  MotionText shut;                                    // why it cannot be made yet
  std::function<bool(const Motion&)> applies;         // none: always
  int suggests = 1;  // so many of what is asked for stand chosen until the player chooses
};

struct Enactment {
  bool done = false;
  std::string notice;  // or the refusal
  Id lordDealtWith;
};

struct Decree {
  std::string title, about;
  int help = 0;
  std::vector<DecreeChoice> choices;
  int askedBeforeProposer = 0;  // so many choices are missed before he is
  MotionText terms;             // what the choices so far come to
  MotionText why;               // its own refusal, once nothing is missing
  MotionText question;          // asked before the memorial, if at all
  MotionText memorial, reply;
  std::function<Enactment(const Motion&)> apply;
};

// The edicts' choices and words change with the edict chosen, so ask anew after every choice.
Decree describeDecree(const Motion& motion);

std::vector<Hero> getFreeProposers(const DecreeSitting& sitting);
// Both drop the choices that hang on this one. What is unfit is not taken.
void chooseProposer(Motion& motion, Hero proposer);
void chooseForDecree(Motion& motion, int choice, DecreeOffers picks);

// "" when it can be laid before the emperor.
std::string whyNotMoved(const Motion& motion);
// Checks, applies and spends the proposer, so the same motion passes only once.
Enactment issueDecree(const Motion& motion);
