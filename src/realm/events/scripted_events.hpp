#pragma once
#include <optional>

#include "store/records.hpp"

// The story of the time, as the player meets it: the rows of influence_event.

// What a row's Content says of when it happens and how it is told.
struct EventScript : Extra {
  std::string story_id, event_scene;
  std::optional<double> start_round, stop_round;
  std::vector<Id> influence_id;  // whose story it is; none: anybody's
  Id city_id;                    // the player must hold it
  std::vector<Id> partner_id;    // and these officers of his must stand there
  std::vector<Id> cast_id;       // these, who act or speak in it, must be free and his, wherever they are
  std::vector<Id> foe_id;        // these factions, against whom it is played, must still stand
  std::string movie, content, music;
  static void fields(Fields& f);
};

// Rows of this scene are played in the emperor's hall: realm/audience/court_duel.hpp.
inline constexpr std::string_view audienceScene = "觐见天子";
// These need no place: they tell the player that he has no rival left.
inline constexpr std::string_view unityScene = "天下一统";
bool isItsTime(const EventScript& script, const StoryInfo& story);

// Every turn: the first row whose time, place and people have come together happens, once and for all.
void refreshInfluenceEvent(StoryInfo& story);
