#pragma once
// The lesson that a new player has reached, on a card beside the map. Nobody has to follow it.
#include "stage/window.hpp"

class StoryInfo;

class GuideSheet : public stage::Window {
 public:
  explicit GuideSheet(StoryInfo& story);
  // The lesson that asks for this is learnt.
  void turnEnded();

 private:
  void fill() override;
  void go(int step);
  bool isAway() const;

  StoryInfo& story_;
  int shown_ = -1;
};
