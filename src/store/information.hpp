#pragma once
#include <functional>
#include <variant>

#include "store/news.hpp"

// All that the player is shown or asked after a turn. A new kind is a struct, a word in the list at the end, and its
// place in realm/affairs/news/queue.cpp, realm/game/turn/unattended.cpp and screens/news/information_chain.cpp.

namespace news {

// ---- told

struct Alert {
  std::string content;
  Id hero;  // who says it; none: the counsellor
  bool html = false;
  Id situation;  // he says his own line for it, if he has one, instead of the content
};

struct LostCities {
  std::string content;
};

struct ChartRow {
  Id hero;
  std::string hero_name, hero_thumb;
  double hero_income = 0, hero_ability = 0, hero_credit = 0;
  double hero_income2 = 0, hero_ability2 = 0, hero_credit2 = 0;  // gained since the last chart
  double total_chart() const { return hero_income + hero_ability + hero_credit; }
  double add_chart() const { return hero_income2 + hero_ability2 + hero_credit2; }
};
struct Ranking {
  static constexpr std::size_t places = 7;
  std::vector<ChartRow> chart;  // who has one of them by his scores or by what he has gained, the best first
};

struct Badge {
  Id army, badge;
};

struct CityTitles {};

// How far one of the year's targets has come. `progress` and `goal` are in the target's own terms.
struct TargetStanding {
  double base = 0, measure = 0, progress = 0, goal = 0;
  bool isMet = false;
};
struct AnnualReview {
  std::string content;                    // the verdict, said after the figures
  std::vector<TargetStanding> standings;  // as they were judged: rewards and penalties have moved them since
  std::vector<Id> treasures;
};
// People to look through.
struct Roster {
  std::string title;
  std::vector<Id> heroes;
};

struct BattleSummary {};

// What officers have brought back from an errand.
struct ErrandResults {
  enum Setting { search, market, workshop };
  struct Line {
    Id hero;
    std::string content;  // rich
  };
  Setting setting = search;
  std::vector<Line> lines;
  Id found;  // a treasure
};

// ---- asked

// Carries out a yes or a no. It holds IDs, not records: what it is about may be gone by then.
using Answer = std::function<void(StoryInfo&, bool yes)>;

struct Confirm {
  std::string content;
  Id hero;  // who asks; none: the counsellor
  Answer answer;
  std::string yes = {}, no = {};  // of a question whose yes does harm: what the two answers do
  bool isOffer = false;           // a no changes nothing, so Escape says it
};

// The same, shown with the ruler and the figures of the faction that it is about.
struct Proposal {
  Id influence;
  std::string content;
  Answer answer;
  Id prisoner;  // whose release it asks for: it is void once he is free
};

// Another faction offers an alliance, itself, or its service; money and food come with a yes.
struct Offer {
  enum Kind { league, surrender, vassalage };
  Kind kind = league;
  Id influence;
  std::string content;
  int rounds = 0;  // of an alliance
  double money = 0, food = 0;
};

// The envoy `hero` of `influence` stands before the ruler of `target_influence`; he came from `city`.
struct EnvoyMission {
  Id hero, influence, target_influence, city;
};

// The newborn bears a name already, which the player may change. His row knows his parents.
struct Naming {
  Id child;
};

// An army has come over to the player, who may give it a name.
struct ArmyNaming {
  Id army;
};

// The player's faction has risen: he may name his state; he is urged to take the throne.
struct StateName {};
struct Emperorship {};

struct AnnualTargets {};
// The ruler has agreed to hold council.
struct Council {
  Id city;
  std::vector<Id> attendees;
};

struct DuelChallenge {
  Id attack, target;
};

// The explorers `army` under `hero` are attacked at a harm site.
struct HarmSite {
  Id hero, eliminate_id, army;
};

// Somebody comes up to the officer: that row of events_inside.
struct Encounter {
  Id event, hero;
};

using Kinds = std::variant<Alert, Event, LostCities, Ranking, Badge, CityTitles, AnnualReview, Roster, BattleSummary,
                           Confirm, Proposal, Offer, EnvoyMission, Naming, ArmyNaming, StateName, Emperorship,
                           AnnualTargets, Council, DuelChallenge, HarmSite, ErrandResults, Encounter, Epilogue>;

}  // namespace news

struct Information : news::Kinds {
  using news::Kinds::Kinds;
};
