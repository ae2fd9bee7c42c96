#pragma once
// All that the account service can be asked. docs/account.md has the fields of the replies.
#include "service/connection.hpp"

// ---- The account

struct SignedIn {
  std::string serial, greeting;
  bool isCheckID = false, isAdult = false, isBindSocial = false;
};
std::string getEquipmentSn(Connection& service);
SignedIn getMemberLogin(Connection& service, const std::string& account, const std::string& password);
SignedIn getMemberLogin2Phone(Connection& service, const std::string& phone, const std::string& code);
SignedIn getMemberRegister(Connection& service, const std::string& account, const std::string& password,
                           const std::string& phone, const std::string& code);
void getMemberValidCode2Login(Connection& service, const std::string& phone);
void getMemberValidCode2Register(Connection& service, const std::string& phone);
void getMemberAccountAbandon(Connection& service);

// ---- Cloud saves and reports

Reply getGameSaveList(Connection& service);
void sendGameSave(Connection& service, int slot, std::string bytes, const std::string& extra,
                  const std::string& version);
void updateGameSave(Connection& service, int slot);
void sendLog(Connection& service, std::string log);
void sendNewGameLog(Connection& service, const std::string& scenario, const std::string& faction);

// ---- The player's own officers and treasures

enum class CustomData { heroes, items };
// A small file goes to the service itself, a large one to its store.
void uploadCustomData(Connection& service, CustomData kind, std::string bytes);
std::string downloadCustomData(Connection& service, CustomData kind);

// ---- Shared scenarios

struct ScenarioNote {
  std::string name, description, game_era, game_year;  // an empty one is not sent
};
Reply getCustomSceneList(Connection& service);
Reply getMyCustomSceneList(Connection& service);
void sendGameSave2(Connection& service, int slot, std::string bytes, const ScenarioNote& note);
void setCustomStoryPublish(Connection& service, int slot);
void setCustomStoryRetreat(Connection& service, int slot);
void getCustomStory(Connection& service, int slot, const std::string& id);

// ---- Achievements and enquiries

Reply getAchievementList(Connection& service);
Reply getAchievementDetails(Connection& service, const std::string& achievement);
void getAchievementUpdate(Connection& service, const std::string& progresses);
Reply getEnquiryList(Connection& service, int beforeMark = 0, int afterMark = 0);
void setEnquiryAdd(Connection& service, const std::string& text);
// Gives the words by which an enquiry refers to the picture.
std::string sendEnquiryAttachment(Connection& service, std::string jpeg);

// ---- Others

bool getJuvenilesPlayable(Connection& service);
void checkNetNormal(Connection& service);
// Of the maker's site: its notices, and the lists of officers that it offers.
Reply getNotices(Connection& service);
Reply getHeroStore(Connection& service);
