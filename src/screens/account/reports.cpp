#include "screens/account/account.hpp"
#include "screens/account/online.hpp"
#include "screens/games/leaving.hpp"
#include "screens/start/splashes.hpp"
#include "store/json.hpp"
#include "store/story.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

namespace {

std::string getAchievementData(const StoryInfo& story) {
  JsonOut json;
  json.open('{');
  for (const auto& [tier, progress] : story.config->rules.achievement2) {
    json.key(tier.text());
    json.number(progress);
  }
  json.close('}');
  return json.out;
}

void report(OnlineJob job) {
  if (onlineState().settings.sendsReports) runQuietly(std::move(job));
}

void closeGame() {
  keepUnasked();
  gotoBeginning();
}

// A service that cannot be reached keeps nobody from playing.
void checkMinor() {
  const Member& member = global().myMember;
  if (!hasService() || !onlineState().settings.checksMinors) return;
  if (member.isCheckID <= 0) return alert("根据国家相关政策，必须先进行个人实名认证。", closeGame);
  if (member.isAdult > 0) return;
  runQuietly([](Connection& service) -> Sequel {
    if (getJuvenilesPlayable(service)) return {};
    return [] {
      if (global().runningGame) alert("很抱歉，当前不是未成年人可使用的时段，系统无法继续正常运行。", closeGame);
    };
  });
}

}  // namespace

void noteGameOpened(const StoryInfo& story, bool isNewGame) {
  showContactIcon();
  checkMinor();
  if (!isNewGame) return;
  report([scenario = story.config->StoryName,
          faction = story.player() ? story.player()->InfluenceName : "观看"](Connection& service) {
    sendNewGameLog(service, scenario, faction);
    return Sequel();
  });
}

void noteTurnEnded(const StoryInfo& story) {
  checkMinor();
  const bool seasonIsOver = story.date().isFstRoundOfSeason();
  if (!seasonIsOver || !story.player() || story.config->rules.modify_data > 0 || !global().myMember.isLogin()) return;
  report([progress = getAchievementData(story)](Connection& service) {
    getAchievementUpdate(service, progress);
    return Sequel();
  });
}
