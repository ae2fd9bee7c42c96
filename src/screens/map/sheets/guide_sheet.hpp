#pragma once
// The lesson that a new player has reached, on a card beside the map. Nobody has to follow it.
#include "stage/window.hpp"
#include "toolkit/global/played_game.hpp"

class GuideSheet : public stage::Window {
 public:
  explicit GuideSheet(PlayedGame game);
  // The lesson that asks for this is learnt.
  void turnEnded();

 private:
  void fill() override;
  void go(int step);
  void follow();
  bool isAway() const;

  const PlayedGame game_;
  int shown_ = -1;
  std::optional<int> asked_;  // the changes until then, while the player is about the order that is taught
};
