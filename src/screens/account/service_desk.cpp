#include "screens/account/account.hpp"
#include "screens/account/pages.hpp"
#include "stage/pictures.hpp"
#include "toolkit/dialogs/description.hpp"
#include "toolkit/dialogs/picture_file.hpp"
#include "toolkit/dialogs/text_entry.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"
#include "toolkit/tables/table_window.hpp"

namespace {

using Replies = std::vector<Reply>;
constexpr std::size_t longestText = 4000, longestEnquiry = 500;

void read(const Reply& entry, const char* title) {
  openDescription(
      {.title = entry[title].isTrue() ? entry[title].shown(20) : "详情", .text = entry["content"].shown(longestText)});
}

Reply getLatestEnquiries(Connection& service) { return getEnquiryList(service); }

void writeEnquiry(const SharedList& list, const std::string& jpeg) {
  askForText({.title = "写给客服", .longest = longestEnquiry, .severalLines = true}, [=](const std::string& text) {
    if (text.empty() && jpeg.empty()) return;
    const auto send = [=](Connection& service) {
      setEnquiryAdd(service, jpeg.empty() ? text : text + "\n" + sendEnquiryAttachment(service, jpeg));
    };
    changeOnline(list, getLatestEnquiries, send, "留言已送达。");
  });
}

void fetchEarlier(const SharedList& list) {
  if (list->empty()) return;
  const auto markOf = [](const Reply& entry) { return toInt(entry["mark"].number()); };
  runOnline([list, before = markOf(std::ranges::min(*list, {}, markOf))](Connection& service) -> Sequel {
    return [list, earlier = listIn(getEnquiryList(service, before))] {
      list->insert(list->end(), earlier->begin(), earlier->end());
      if (earlier->empty()) alert("没有更早的留言了。");
    };
  });
}

void showEnquiries(const SharedList& list) {
  hideContactIcon();
  const auto withPicture = [list](const Replies&) {
    choosePictureFile({1920, 1920},
                      [list](const stage::Surface& picture) { writeEnquiry(list, stage::encodeJpeg(picture.get())); });
  };
  const TableOf<Reply> table{
      .rows = [list] { return *list; },
      .columns = {replyColumn("来自", 160, "from", ColumnKind::name), replyColumn("内容", 900, "content"),
                  replyColumn("时间", 340, "time")},
      .counted = "条",
      .empty = "还没有留言",
      .open = [](const Reply& entry) { read(entry, "from"); },
      .actions =
          {{.label = "更早", .run = [list](const Replies&) { fetchEarlier(list); }, .sign = "more", .needsRow = false},
           {.label = "附图留言", .run = withPicture, .needsRow = false},
           {.label = "留言", .run = [list](const Replies&) { writeEnquiry(list, ""); }, .needsRow = false}}};
  openTable({.title = "客服", .tabs = {table}, .closed = showContactIcon, .rowHeight = 72});
}

void showNotices(const SharedList& list) {
  Member& member = global().myMember;
  for (const Reply& notice : *list) member.NewNoticeTime = std::max(member.NewNoticeTime, notice["time"].shown());
  member.NoticeTime = member.NewNoticeTime;
  member.saveShareObject();
  const TableOf<Reply> table{
      .rows = [list] { return *list; },
      .columns = {replyColumn("公告", 700, "title", ColumnKind::name), replyColumn("时间", 340, "time")},
      .counted = "则",
      .empty = "暂无公告",
      .open = [](const Reply& entry) { read(entry, "title"); }};
  openTable({.title = "公告", .tabs = {table}, .narrow = true});
}

void explainAchievement(const Reply& entry) {
  runOnline([entry](Connection& service) -> Sequel {
    return [details = getAchievementDetails(service, entry["id"].text())] { read(details, "name"); };
  });
}

void showAchievements(const SharedList& list) {
  const TableOf<Reply> table{
      .rows = [list] { return *list; },
      .columns = {replyColumn("功业", 600, "name", ColumnKind::name),
                  figureColumn<Reply>("进度", 200, [](const Reply& entry) { return entry["progress"].number(); })},
      .empty = "云端还没有记录",
      .hint = onlineState().settings.sendsReports ? "每季之末，未经编辑的游戏会上报功业" : "功业上报未开启",
      .open = explainAchievement};
  openTable({.title = "云端功业", .tabs = {table}, .narrow = true});
}

}  // namespace

void openEnquiries() { fetchAndShow(getLatestEnquiries, showEnquiries); }
void openNotices() { fetchAndShow(getNotices, showNotices); }
void openOnlineAchievements() { fetchAndShow(getAchievementList, showAchievements); }

// The times are written with leading zeros, so their texts sort as they do.
bool checkNewNotice() { return global().myMember.NewNoticeTime > global().myMember.NoticeTime; }
