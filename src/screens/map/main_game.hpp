#pragma once
// The map screen: it lives as long as a game is open, and joins the map, its bars, the player's taps and the turn.
#include "base/steps.hpp"
#include "screens/map/path_mode.hpp"
#include "toolkit/global/played_game.hpp"

class Autosave;
class DateTimeTool;
class GuideSheet;
class ThumbMapTool;

class MainGame : public stage::Node {
 public:
  // Builds itself over the next frames, behind the loading overlay.
  MainGame(std::shared_ptr<StoryInfo> story, bool isNewGame, std::function<void()> ready);
  ~MainGame() override;

  bool isReady() const { return isReady_; }
  // Orders may be given: all that the last turn brought has been read.
  bool isPlanning() const { return isPlanning_; }
  // More has happened since it was opened or last saved than that the player looked around.
  bool isUnsaved() const;
  void noteSaved();
  Autosave* autosave() const { return autosave_.get(); }  // from before the last turn, if the player wants them
  PlayedGame played() const { return game_; }
  MapScene& scene() { return scene_; }
  PathMode& pathMode() { return pathMode_; }
  // The layer of the bars.
  stage::Node& tools() { return tools_; }

  void refresh();
  // The one gate of the turn, for whoever offers to end it and again when the player has agreed: no turn runs, no path
  // is being chosen, and all that the last one brought has been read.
  bool mayEndTurn();
  void doRunningAction();

 private:
  Steps start(bool isNewGame, std::function<void()> ready);
  void listen();
  void frame();
  bool isGameOver();
  void followWindows();
  void showInformation();
  std::function<void()> beginReading();
  void tap(MapPoint point);
  void hover(MapPoint point);
  void open(const MapItem& item);
  void endTurn(bool barsWereShown);

  const std::shared_ptr<StoryInfo> story_;
  const PlayedGame game_;
  std::unique_ptr<Autosave> autosave_;
  MapScene& scene_;
  PathMode& pathMode_;
  stage::Node& tools_;
  std::shared_ptr<DateTimeTool> nDateTimeTool_;
  std::shared_ptr<ThumbMapTool> nThumbMapTool_;
  std::shared_ptr<GuideSheet> guide_;
  std::optional<Steps> starting_, refreshing_;
  std::vector<std::weak_ptr<stage::Node>> openWindows_;
  struct {
    Id id;
    std::string name;  // for the notice, when the faction is no more
  } played_;
  bool isReady_ = false, isPlanning_ = false, isGameOver_ = false;
  std::string savedState_;
  std::weak_ptr<void> reading_;  // held by what will be called when the player has read the record that is shown
};

// The one that is open and ready; else nullptr.
MainGame* myMainGame();
