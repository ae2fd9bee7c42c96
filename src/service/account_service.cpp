#include "service/account_service.hpp"

#include "base/digest.hpp"
#include "base/text.hpp"

namespace {

using std::to_string;

std::string serialIn(const Reply& reply) {
  constexpr std::size_t longest = 200;
  const std::string serial = reply["guid"].text();
  if (serial.empty() || serial != reply["guid"].shown(longest)) throw ServiceFailure("服务器的答复有误，请稍后重试。");
  return serial;
}

SignedIn signedIn(const Reply& reply) {
  SignedIn account{serialIn(reply), reply["msg"].shown(), reply["need_real_name"] && !reply["need_real_name"].isTrue(),
                   reply["is_adult"].isTrue()};
  for (const Reply& platform : reply["social_platforms"].list()) account.isBindSocial |= platform.text() == "social";
  return account;
}

SignedIn logIn(Connection& service, const char* file, FormFields fields) {
  const Caller& caller = service.caller;
  fields.insert(
      fields.end(),
      {{"device", caller.device}, {"os", caller.system}, {"version", caller.version}, {"subversion", caller.version}});
  return signedIn(service.post(file, fields));
}

// Announces the file, sends it where the service says, and only then tells it that the slot is filled.
void fillSlot(Connection& service, const std::string& stem, int slot, std::string bytes, FormFields about) {
  about.insert(about.end(),
               {{"device", service.caller.device}, {"slot", to_string(slot)}, {"size", to_string(bytes.size())}});
  const Reply place = service.postSigned(stem + ".oss.presave.php", about, {"device", "slot"});
  service.store(place, std::move(bytes));
  service.post(stem + ".oss.postsave.php", {{"account", service.caller.account}, {"slot", to_string(slot)}});
}

std::string stemOf(CustomData kind) { return kind == CustomData::heroes ? "custom.hero" : "custom.artifact"; }

}  // namespace

std::string getEquipmentSn(Connection& service) {
  const Caller& caller = service.caller;
  return serialIn(service.post(
      "device.register.php",
      {{"os", caller.system}, {"version", caller.version}, {"channel", ""}, {"subversion", caller.version}}));
}

SignedIn getMemberLogin(Connection& service, const std::string& account, const std::string& password) {
  return logIn(service, "login.php", {{"email", account}, {"password", password}});
}

SignedIn getMemberLogin2Phone(Connection& service, const std::string& phone, const std::string& code) {
  return logIn(service, "login.by.profile.php", {{"phone", phone}, {"phone_code", code}});
}

SignedIn getMemberRegister(Connection& service, const std::string& account, const std::string& password,
                           const std::string& phone, const std::string& code) {
  return signedIn(service.post("register.php", {{"email", account},
                                                {"password", password},
                                                {"device", service.caller.device},
                                                {"phone", phone},
                                                {"validate_code", code}}));
}

void getMemberValidCode2Login(Connection& service, const std::string& phone) {
  service.post("phone.validate.send.php", {{"phone", phone}, {"type", "login"}});
}

void getMemberValidCode2Register(Connection& service, const std::string& phone) {
  service.post("phone.validate.send.php", {{"phone", phone}});
}

void getMemberAccountAbandon(Connection& service) { service.postSigned("account.abandon.php"); }

Reply getGameSaveList(Connection& service) { return service.postSigned("progress.list.php"); }

void sendGameSave(Connection& service, int slot, std::string bytes, const std::string& extra,
                  const std::string& version) {
  fillSlot(service, "progress", slot, std::move(bytes), {{"version", version}, {"extra", extra}});
}

void updateGameSave(Connection& service, int slot) {
  service.postSigned("progress.upgrade.php", {{"slot", to_string(slot)}, {"version", service.caller.version}},
                     {"slot"});
}

void sendLog(Connection& service, std::string log) {
  service.putSigned("log.save.php", {{"device", service.caller.device}}, std::move(log));
}

void sendNewGameLog(Connection& service, const std::string& scenario, const std::string& faction) {
  const Caller& caller = service.caller;
  service.post("new.game.log.php", {{"account", caller.account},
                                    {"device", caller.device},
                                    {"story_name", scenario},
                                    {"influence_name", faction},
                                    {"version", caller.version},
                                    {"os", caller.platform}});
}

void uploadCustomData(Connection& service, CustomData kind, std::string bytes) {
  constexpr std::size_t largestDirect = 1 << 20;
  const std::string& version = service.caller.version;
  if (bytes.size() <= largestDirect) {
    service.putSigned(stemOf(kind) + ".upload.php", {{"version", version}}, std::move(bytes));
    return;
  }
  const Reply place = service.postSigned(stemOf(kind) + ".upload.oss.php",
                                         {{"version", version}, {"md5", md5(bytes)}, {"size", to_string(bytes.size())}},
                                         {"version", "size", "md5"});
  service.store(place, std::move(bytes));
}

std::string downloadCustomData(Connection& service, CustomData kind) {
  return service.getSigned(stemOf(kind) + ".download.php", {{"version", service.caller.version}});
}

Reply getCustomSceneList(Connection& service) { return service.post("custom.scene.list.php", {}); }

Reply getMyCustomSceneList(Connection& service) { return service.postSigned("my.custom.scene.list.php"); }

void sendGameSave2(Connection& service, int slot, std::string bytes, const ScenarioNote& note) {
  FormFields about{{"name", note.name},
                   {"description", note.description},
                   {"game_era", note.game_era},
                   {"game_year", note.game_year}};
  std::erase_if(about, [](const auto& field) { return field.second.empty(); });
  fillSlot(service, "my.custom.scene", slot, std::move(bytes), std::move(about));
}

void setCustomStoryPublish(Connection& service, int slot) {
  service.postSigned("my.custom.scene.publish.php", {{"slot", to_string(slot)}}, {"slot"});
}

void setCustomStoryRetreat(Connection& service, int slot) {
  service.postSigned("my.custom.scene.retreat.php", {{"slot", to_string(slot)}}, {"slot"});
}

void getCustomStory(Connection& service, int slot, const std::string& id) {
  service.postSigned("custom.scene.get.php", {{"slot", to_string(slot)}, {"id", id}}, {"id", "slot"});
}

Reply getAchievementList(Connection& service) {
  return service.post("achievement.list.php", {{"account", service.caller.account}});
}

Reply getAchievementDetails(Connection& service, const std::string& achievement) {
  return service.post("achievement.detail.php", {{"account", service.caller.account}, {"achievement", achievement}});
}

void getAchievementUpdate(Connection& service, const std::string& progresses) {
  service.postSigned("achievement.update.php", {{"progresses", progresses}}, {"progresses"});
}

Reply getEnquiryList(Connection& service, int beforeMark, int afterMark) {
  FormFields marks;
  if (beforeMark > 0) marks.emplace_back("before_mark", to_string(beforeMark));
  if (afterMark > 0) marks.emplace_back("after_mark", to_string(afterMark));
  return service.postSigned("enquiry.list.php", marks);
}

void setEnquiryAdd(Connection& service, const std::string& text) {
  service.postSigned("enquiry.add.php", {{"content_encoded", urlencode2String(text)}}, {"content_encoded"});
}

std::string sendEnquiryAttachment(Connection& service, std::string jpeg) {
  const Reply place = service.postSigned("enquiry.attachment.presave.php", {{"type", "image/jpeg"}}, {"type"});
  service.store(place, std::move(jpeg));
  return place[place["content"].isTrue() ? "content" : "http_path"].text();
}

bool getJuvenilesPlayable(Connection& service) {
  return service.postTo(service.settings.service, "GamePlatform/api/juveniles.playable.json")["is_playable"].isTrue();
}

void checkNetNormal(Connection& service) {
  constexpr long patienceSeconds = 2;
  service.postTo(service.settings.service, "online.json", {}, patienceSeconds);
}

Reply getNotices(Connection& service) { return service.postTo(service.settings.site, "home/game/notices"); }

Reply getHeroStore(Connection& service) { return service.postTo(service.settings.site, "home/game/heros"); }
