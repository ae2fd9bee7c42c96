#pragma once
// One turn on the screen: the autosave, then the realm's own steps, a few in each frame, with marches and fights between.
#include "base/steps.hpp"
#include "screens/map/map_scene.hpp"

class Autosave;
class RunningInfomation;

class TurnRunner : public stage::Node {
 public:
  // It begins with the next frame, and leaves the stage after calling `done`.
  TurnRunner(MapScene& scene, StoryInfo& story, Autosave* autosave, std::function<void()> done);

 private:
  void frame();
  bool save();
  void play();
  void watch();
  bool showFamousSkill();
  void showProgress(std::string_view text);
  void finish();

  MapScene& scene_;
  StoryInfo& story_;
  Autosave* saving_;  // until it is done
  std::function<void()> done_;
  std::shared_ptr<RunningInfomation> panel_;
  std::optional<Steps> turn_, refreshing_;  // the map shows an earlier day until it is refreshed
  size_t eventsPlayed_ = 0;
  int day_ = 0;
  double resumeAt_ = 0, dayEndsAt_ = 0;
  std::optional<double> busySince_;
  bool skillShown_ = false, popupOpen_ = false;
};
