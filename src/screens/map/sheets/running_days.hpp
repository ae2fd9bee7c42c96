#pragma once
// The panel of a running turn: which day it is, and what the counsellor reports.
#include "stage/window.hpp"
#include "store/map_point.hpp"

class StoryInfo;

class RunningInfomation : public stage::Window {
 public:
  explicit RunningInfomation(const StoryInfo& story);

  // 0 before the first day, 11 after the last. `progress`: what is being worked on outside the days.
  void setDays(int day, std::string_view progress);
  // Slides out, and closes.
  void closeWin();
  // The player has asked for the marches to be over sooner.
  bool isHurried() const { return hurried_; }

 private:
  void fill() override;
  void opened() override;
  void fillDays();
  void fillLines();
  size_t countLines() const;
  void watchNextFight();

  const StoryInfo& story_;
  int day_ = 0;
  std::string progress_;
  size_t lines_ = 0;
  std::vector<MapPoint> fights_;  // of the player's armies and cities in this turn, one for each place
  size_t watched_ = 0;
  bool hurried_ = false;
};
