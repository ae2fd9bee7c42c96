#pragma once
// The hub of the screens: stage and layers, settings, the running game. There is one while the application runs,
// reached by global(); all that the screens remember lives in it, so a test may run one application after another.
#include <deque>
#include <functional>
#include <memory>

#include "base/platform.hpp"
#include "base/random.hpp"
#include "base/steps.hpp"
#include "stage/host.hpp"
#include "toolkit/global/member.hpp"

class Hero;
class Influence;
struct Date;
struct PathRequest;

inline constexpr const char *APPNAME = "Kaldora3", *APP_ID = "com.varnel.morvane4";

enum class OS { mac, windows, android, ios };  // any other desktop counts as the first
OS getOS(std::string description);

// What all screens need of the map screen, which sets it while it is shown.
struct MapControls {
  std::function<void(PathRequest)> pickPath;  // see path_request.hpp
  std::function<void()> clearArmyPath;        // leaves the choosing of a path
  std::function<bool()> mayEndTurn;           // false while something is still to be read or watched
  std::function<void()> doRunningAction;      // ends the turn if it may end
  std::function<Influence()> player;          // whose counsellor speaks, and whose people's words and pictures are used
  std::function<Date()> date;                 // for the music of the season
  explicit operator bool() const { return bool(doRunningAction); }
};

// The maker's pages. Where an address is empty, as it is in this build, nothing is sent.
struct WebAddresses {
  std::string site, version;
};

// What differs from one start of the application to another.
struct Launch {
  std::filesystem::path storageRoot = documentsFolder();
  std::string system = systemDescription();
  std::uint64_t seed = 1;
  WebAddresses addresses;
  bool timesItsWork = false;  // long work is cut into frames by the real clock; else alike in every run
};

class GlobalConstant {
 public:
  // Sets the storage root, loads the settings from it and builds the layers.
  GlobalConstant(stage::Host& host, const Launch& launch);
  ~GlobalConstant();
  GlobalConstant(const GlobalConstant&) = delete;

  stage::Host& host;
  stage::Stage& myStage;
  const OS myOS;
  const WebAddresses addresses;
  const bool timesItsWork;
  Member myMember;
  Random random;  // for what is only shown or heard, and for the seeds of new games

  // ---- the layers, from the bottom
  stage::Node& mainContainer;
  stage::Node& objContainer;       // the map screen
  stage::Node& openningContainer;  // splashes and front cover
  stage::Node& winContainer;       // windows
  stage::Node& ctrlContainer;      // the loading overlay
  stage::Node& infoContainer;      // one alert or question

  // ---- the running game. The map screen alone can read it, and hands it to its windows (PlayedGame).
  std::shared_ptr<const void> runningGame;
  std::filesystem::path dataStoryInfoURL;
  int changes = 0;  // kept for changes.hpp
  bool isNewGame = false;
  MapControls myMainGame;
  bool myActionStatus = false;    // from the end of the player's orders until he may give the next
  bool myArmyMoveStatus = false;  // a path is being chosen on the map

  // The window that every table of officers leads to: all about one of these. The application sets it.
  std::function<void(const std::vector<Hero>& heroes, std::size_t index)> browseOfficers;

  // ---- kept for messages.hpp, back.hpp and music.hpp
  std::deque<std::function<void()>> arrInformationWin;  // each opens its window
  bool isInformationShown = false, isExitAsked = false;
  std::weak_ptr<stage::Node> myLoadingMC;
  std::filesystem::path myGameMusic;

  std::shared_ptr<struct OnlineState> online;  // kept for account/online.hpp
};

GlobalConstant& global();

// Does a frame's share of long work.
Steps::State workFor(Steps& work, std::chrono::milliseconds budget);

bool isMobile();
void applySettings();  // those that the stage keeps a copy of: typeface, smoothing
void exitApplication();

// Ends the running game and empties all layers but that of the messages.
void resetGame();
