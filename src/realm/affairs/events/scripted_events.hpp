#pragma once
#include <optional>

#include "store/records.hpp"
#include "store/stock.hpp"

// The story of the time, as the player meets it: the rows of influence_event.

// What the player is asked at a turning point. His yes brings about the row's "win", his no its "lose".
struct StoryQuestion : Extra {
  std::string content;
  Id hero;  // who asks
  static void fields(Fields& f);
};

using Cast = Map<std::vector<Id>>;
bool isCastReady(const Cast& cast, const StoryInfo& story);

// What a row's Content says of when it happens and how it is told.
struct EventScript : Extra {
  std::string story_id, event_scene;
  std::optional<double> start_round, stop_round;
  std::vector<Id> influence_id;  // whose story it is; none: anybody's
  Id city_id;                    // the player must hold it
  std::vector<Id> partner_id;    // and these officers of his must stand there
  // Who acts or speaks in it, on any side, by faction: it must stand, they must be free and in its service, wherever
  // they are, and the cities that are named must be its own.
  Cast cast_id;
  Map<Id> office_id;        // what some of them must still be: an office for each name
  std::vector<Id> near_id;  // whom of all these it shows there: they must be within a few days of the city
  std::vector<Id> foe_id;   // whom it befalls: they must be the player's foes
  std::string movie, content, music;
  StoryQuestion event_process;
  static void fields(Fields& f);
};

// Rows of this scene are played in the emperor's hall: realm/throne/audience/court_duel.hpp.
inline constexpr std::string_view audienceScene = "觐见天子";
// These need no place: they tell the player, once he is emperor, that every other lord has fallen or serves him.
inline constexpr std::string_view unityScene = "天下一统";
// Whether its time has come and its cast is there.
bool canBeTold(const EventScript& script, const StoryInfo& story);

// Every turn: of the rows whose time, place and people have come together, the earliest in history happens, once and
// for all.
void refreshInfluenceEvent(StoryInfo& story);
