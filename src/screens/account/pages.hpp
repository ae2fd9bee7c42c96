#pragma once
// The pages of the account's window. Each fetches what it shows first.
#include <filesystem>
#include <memory>

#include "screens/account/online.hpp"
#include "toolkit/tables/column.hpp"

void openLogin();
void openCloudSaves();
void openPublishedScenarios();
void openOwnScenarios();
void openCustomData(CustomData kind);
void openOnlineAchievements();
void openEnquiries();
void openNotices();
bool checkNewNotice();

// ---- what they share

// A list of the service's, which its table reads and its actions replace.
using SharedList = std::shared_ptr<std::vector<Reply>>;
SharedList listIn(const Reply& reply);
void fetchAndShow(Reply (*fetch)(Connection&), void (*show)(const SharedList&));
Column<Reply> replyColumn(std::string label, double width, const char* member, ColumnKind kind = ColumnKind::words);

// One entry for each of an account's slots: those of the list, and empty ones.
struct Slot {
  int number = 0;
  Reply entry;
  friend bool operator==(const Slot& one, const Slot& other) { return one.number == other.number; }
};
std::vector<Slot> slotsOf(const SharedList& list);
Column<Slot> slotColumn();
// Runs a change, fetches the list again, and says that it is done. Only the change decides whether it was.
void changeOnline(SharedList list, Reply (*fetch)(Connection&), std::function<void(Connection&)> change,
                  std::string done);

// Writes what was downloaded beside the file, and puts it in its place only when `check` finds nothing to say about
// it. Tells the player how that ended.
void keepDownload(const std::string& bytes, const std::filesystem::path& file,
                  const std::function<std::string(const std::filesystem::path&)>& check);
