#pragma once
// The twelve halls of the palace, and what is learnt in them.
#include <array>
#include <string_view>

#include "store/records.hpp"

// In the order of palaceHalls (city/palace.hpp).
enum class Hall {
  tongguang,
  tianlu,
  xuande,
  qilin,
  shouan,
  shiqu,
  ziwei,
  yongshou,
  jiaofang,
  chengming,
  dongming,
  gouyi
};
double getHallLevel(City palace, Hall hall);
// How notes on what a hall does begin; the player's report sums them up by it.
inline constexpr std::string_view hallsSway = "在天子威严";
// "在天子威严 · 通光殿影响下，" and the rest, as a note to the player.
void reportHall(StoryInfo& story, Hall hall, const std::string& what, City where = {});

struct HallTeaching {
  std::array<Id, 3> skills;
  std::array<Id, 2> formations;
};
const HallTeaching& getHallTeaching(Hall hall);

// Who studies there, as long as he serves the player.
enum class HallCourse { skills, formations };
Hero getHallStudent(City palace, Hall hall, HallCourse course);
void setHallStudent(City palace, Hall hall, HallCourse course, Hero student);

// Each season the students gain levels, the more the higher the hall.
void refreshPalace2KingEffect(Hero king);
