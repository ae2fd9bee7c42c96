#pragma once
// The small map with the frame of the view, and the side bar that ends in the turn's end. Both slide out of sight.
#include "stage/window.hpp"
#include "toolkit/global/played_game.hpp"

class MapScene;

class ThumbMapTool : public stage::Window {
 public:
  // Places and fog are read anew by refill().
  ThumbMapTool(MapScene& scene, PlayedGame game);

  void setMode(bool show);
  bool isShown() const { return shown_; }

 private:
  void fill() override;
  void opened() override;
  void fillMap();
  void fillButtons();
  void slide(double seconds);
  void findArmy();

  MapScene& scene_;
  const PlayedGame game_;
  const StoryInfo& story_;
  Id nArmyID_;  // the army that was found last
  bool shown_ = true;
};
