#pragma once
// The player's settings record. Read a field where it is needed; after changing one, call saveShareObject().
#include <filesystem>
#include <map>
#include <string>

inline const std::string LIBIAN_SIMPLIFIED = "隶变简体";  // as TextFont: the game's own typeface

// What a reset puts back. A switch is on when it is greater than 0.
struct Settings {
  int MusicBackground = 1, MusicEffect = 1;
  int MusicMode = 1;  // 1: the map plays the music of building; else that of the seasons
  int FullView = 1, GameSmooth = 1, ShowEvent = 1, GameHelp = 1;
  int ArmyItem = 0;  // 1 to 5: a further look of the armies
  int MakeThief = 1, AIEmploy = 1, AIMutiny = 1, AINewHero = 1, AIMakeChild = 1, AutoEmploy = 1, QuickGame = 0;
  int AutoSave = 1, HeroHistory = 1;
  int GameSpeed = 2, SaveSpeed = 2;  // 1 slow to 3 fast; anything else counts as 2
  std::string TextFont = LIBIAN_SIMPLIFIED;
  friend bool operator==(const Settings&, const Settings&) = default;
};

struct Account {
  std::string MemberID, MemberSn, NoticeTime;
  int isAdult = 0, isCheckID = 0, isBindSocial = 0;
};

class Member : public Settings, public Account {
 public:
  // Loads the record. What is missing keeps its default; a broken file is logged with its line.
  explicit Member(std::filesystem::path file);

  int PermissionConfirm = 0;
  std::string nVersion = "1.0.0", nPackage;  // nVersion: the build that ran last
  std::string EquipmentSn;
  double WindowMode = 0;                     // see window_modes.hpp
  double WindowRate = .8;                    // the last mode of a window: it leads back from the full screen
  std::map<std::string, std::string> files;  // the version of each data package that was unpacked

  // Not stored.
  std::string NewNoticeTime;

  bool isLogin() const { return !MemberID.empty() && !MemberSn.empty(); }
  std::string MemberSecretCode() const;  // the key of this account's saves; empty without one

  void saveShareObject() const;

 private:
  std::filesystem::path file_;
};
