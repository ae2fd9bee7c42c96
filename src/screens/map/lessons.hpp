#pragma once
// What a new player is shown in his first rounds, one thing at a time. The setting GameHelp is the number of the lesson
// that he has reached; 0: he has learnt enough.
#include <functional>
#include <optional>
#include <string>

#include "store/map_point.hpp"
#include "toolkit/global/played_game.hpp"

struct Lesson {
  std::string title, words;
  std::string button = {};  // without one, the lesson is to end the turn
  std::function<void()> open = {};
  std::optional<MapPoint> where = {};  // what the map is to show meanwhile
  bool isOrder = true;                 // learnt once he has given one; else by a look
};

constexpr int cityLesson = 1;  // the walk through a city's window: that window counts it as learnt
int countLessons();
// None when there is nothing to do for it as things stand.
std::optional<Lesson> getLesson(PlayedGame game, int number);

// Where the player stands; remembered.
void reachLesson(int number);
