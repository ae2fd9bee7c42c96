/*
 * Answers the client's requests from maps in memory. `answer` first looks for a planned fault,
 * then serves the store, and otherwise records the form, checks its signature and passes it on to
 * the account or the slot answers. An upload through the store takes three steps: a presave
 * announces it, the bytes are put under the path it was given, and a postsave fills the slot. One
 * path is the key for all three, so it must be built the same way each time.
 */
#include "service/test_service.hpp"

#include <fmt/format.h>

#include "base/digest.hpp"
#include "base/text.hpp"
#include "store/json.hpp"

namespace {

using Form = TestService::Form;

// What is signed after token and account, and the word.
const std::map<std::string, std::pair<const char*, const char*>> signedRequests{
    {"account.abandon.php", {"", "abandon"}},
    {"progress.list.php", {"", "cldlist"}},
    {"progress.upgrade.php", {"slot", "upgrade"}},
    {"progress.oss.presave.php", {"device,slot", "uploadsav"}},
    {"log.save.php", {"device", "errlogs"}},
    {"custom.hero.upload.php", {"version", "heroputs"}},
    {"custom.hero.upload.oss.php", {"version,size,md5", "herostore"}},
    {"custom.hero.download.php", {"version", "herofile"}},
    {"custom.artifact.upload.php", {"version", "itemputs"}},
    {"custom.artifact.upload.oss.php", {"version,size,md5", "itemstore"}},
    {"custom.artifact.download.php", {"version", "itemfile"}},
    {"achievement.update.php", {"progresses", "honours"}},
    {"enquiry.list.php", {"", "asklist"}},
    {"enquiry.add.php", {"content_encoded", "askmore"}},
    {"enquiry.attachment.presave.php", {"type", "askimage"}},
    {"my.custom.scene.list.php", {"", "ownscenes"}},
    {"my.custom.scene.oss.presave.php", {"device,slot", "sceneupload"}},
    {"my.custom.scene.publish.php", {"slot", "published"}},
    {"my.custom.scene.retreat.php", {"slot", "withdrawn"}},
    {"custom.scene.get.php", {"id,slot", "getscene"}}};

// Turns "extra=a%2Bb+c" into extra = "a+b c". Names are not decoded, and a name that occurs twice
// gets both values joined. A pair without "=" has its own text as its value, because npos + 1 is
// 0. After a "%" stoi throws if it finds no hexadecimal digit.
Form parse(const std::string& text) {
  Form form;
  for (const std::string& pair : split(text, '&')) {
    std::string& value = form[pair.substr(0, pair.find('='))];
    for (std::size_t at = pair.find('=') + 1; at < pair.size(); at += pair[at] == '%' ? 3 : 1)
      value += pair[at] == '%'   ? char(std::stoi(pair.substr(at + 1, 2), nullptr, 16))
               : pair[at] == '+' ? ' '
                                 : pair[at];
  }
  return form;
}

// The signature is the SHA-1 of token, account, the listed fields in their order, and the word:
// for a presave, token + account + device + slot + "uploadsav". A file that is not in the table
// passes unsigned. Looking up a missing field adds it to the form as empty, so `lastForm` may show
// fields that were not sent.
bool isSigned(const std::string& file, Form& form) {
  const auto rule = signedRequests.find(file);
  if (rule == signedRequests.end()) return true;
  std::string covered = TestService::token + form["account"];
  for (const std::string& field : split(rule->second.first)) covered += form[field];
  return form["token"] == TestService::token && form["signature"] == sha1(covered + rule->second.second);
}

// The members are JSON already and go in as they are: yes() gives {"result": true}.
TestService::Answer yes(const std::string& members = "") {
  return {R"({"result": true)" + (members.empty() ? "" : ", " + members) + "}"};
}
// The reason is not escaped, so it must hold no quote or backslash.
TestService::Answer no(const std::string& why) { return {R"({"result": false, "msg": ")" + why + "\"}"}; }

}  // namespace

// Replaces the former fault. Both parts change under one lock so that they stay a pair, and an
// empty word turns the fault off.
void TestService::misbehave(std::string word, Answer answer) {
  const std::lock_guard guard(server.lock);
  fault_ = std::move(word);
  faultyAnswer_ = std::move(answer);
}

// Returns a copy, which is empty if nothing was sent to that file.
Form TestService::lastForm(const std::string& file) {
  const std::lock_guard guard(server.lock);
  return heard_[file];
}

std::string TestService::stored(const std::string& path) {
  const std::lock_guard guard(server.lock);
  return files_[path];
}

TestService::Answer TestService::answer(const LocalServer::Request& request) {
  const std::string& path = request.path;
  // Comes before everything else, so a request that meets the fault leaves no form, file or slot
  // behind.
  if (!fault_.empty() && path.find(fault_) != path.npos) return faultyAnswer_;
  if (path.starts_with("/store/")) {
    if (request.method == "GET") return files_.contains(path) ? Answer{files_[path]} : Answer{"", 404};
    // The path needs an earlier announcement. If that named a size, the body must have exactly as
    // many bytes; an empty size lets any length pass.
    const bool isAnnounced =
        announcedSizes_.contains(path) &&
        (announcedSizes_[path].empty() || announcedSizes_[path] == std::to_string(request.body.size()));
    // The header is the one that `placeFor` told the client to send, so a client that ignores
    // those headers gets 403.
    if (!isAnnounced || request.head.find("X-Pass: granted") == path.npos) return {"", 403};
    files_[path] = request.body;
    return {};
  }

  const std::string file = path.substr(path.rfind('/') + 1);
  // A PUT carries its bytes in the body and therefore its form in the query. `form` refers to the
  // recorded copy, so what the handlers add to it stays there.
  Form& form = heard_[file] = parse(request.method == "POST" ? request.body : request.query);
  if (file.ends_with(".php") && path != "/Morvane.Game.3/api/" + file) return {"", 404};
  if (!isSigned(file, form)) return no("签名有误");
  // Keeps the name up to its second dot: "custom.hero.upload.php" and "custom.hero.download.php"
  // both give "custom.hero", which is how a download finds what was uploaded.
  const std::string own = "/store/" + form["account"] + "/" + file.substr(0, file.find('.', file.find('.') + 1));
  if (request.method == "PUT") {
    if (form["size"] != std::to_string(request.body.size())) return no("大小有误");
    files_[own] = request.body;
    return yes();
  }
  // Must stand before the split below, which would send these files to `answerAccount`. The
  // presaves of slots do not end in "upload.oss.php" and go on to `answerSlots`.
  if (file.ends_with("upload.oss.php") || file.starts_with("enquiry.attachment")) return placeFor(own, form["size"]);
  if (file.ends_with("download.php")) return files_.contains(own) ? Answer{files_[own]} : no("云端没有文件");
  return file.starts_with("progress") || file.find("scene") != file.npos ? answerSlots(file, form)
                                                                         : answerAccount(file, form);
}

// A registration or login that succeeds falls through to the common answer at the end; files
// without a rule of their own get an empty list.
TestService::Answer TestService::answerAccount(const std::string& file, Form& form) {
  if (file == "token.get.php") return yes(fmt::format(R"("token": "{}")", token));
  if (file == "device.register.php") return yes(fmt::format(R"("guid": "{}")", device));
  if (file == "register.php") {
    if (form["validate_code"] != code || form["device"] != device) return no("验证码有误");
    passwords_[form["email"]] = form["password"];
    // The password is stored first, so the count is already 1 for the first account, which becomes
    // acc0000000000001. Email and phone lead to the same serial because there is a login for each.
    serials_[form["phone"]] = serials_[form["email"]] = fmt::format("acc{:013}", passwords_.size());
  } else if (file == "login.php") {
    // `contains` comes first because indexing would add an unknown email with an empty password.
    if (!passwords_.contains(form["email"]) || passwords_[form["email"]] != form["password"]) return no("密码有误");
  } else if (file == "login.by.profile.php") {
    if (form["phone_code"] != code || !serials_.contains(form["phone"])) return no("验证码有误");
  } else {
    return yes(R"("list": [])");
  }
  // A login by phone sends no email, so the field's presence decides. Reading form["email"]
  // earlier on that way would create it and find the wrong serial.
  return yes(fmt::format(R"("guid": "{}", "need_real_name": false)",
                         serials_[form.contains("email") ? form["email"] : form["phone"]]));
}

TestService::Answer TestService::answerSlots(const std::string& file, Form& form) {
  const std::string kind = file.starts_with("progress") ? "save" : "scene";
  const std::string path = fmt::format("/store/{}/{}{}", form["account"], kind, form["slot"]);
  if (file.ends_with("list.php")) return yes(R"("list": )" + listOf(kind, form["account"]));
  if (file.ends_with("presave.php")) {
    // Keeps the whole presave form, as the postsave fills the slot from it.
    announced_[path] = form;
    return placeFor(path, form["size"]);
  }
  if (file.ends_with("postsave.php")) {
    slots_[path] = announced_[path];
    // `insert` leaves fields that the form already had as they are. The id is the path itself.
    slots_[path].insert({{"url", server.url(path)}, {"id", path}, {"kind", kind}});
  }
  if (file.ends_with("publish.php")) slots_[path]["published"] = "1";
  if (file.ends_with("retreat.php")) slots_[path].erase("published");
  // A get names the slot by its id, the others by account and number. Files without a step above,
  // such as the upgrade, only learn here whether the slot is filled.
  return slots_.contains(file.ends_with("get.php") ? form["id"] : path) ? yes() : no("这个位置是空的");
}

// Notes the size for the coming PUT and tells where it goes and with which header. The second
// header has no value, so a client must cope with that too.
TestService::Answer TestService::placeFor(const std::string& path, const std::string& size) {
  announcedSizes_[path] = size;
  return yes(fmt::format(
      R"("full_url": "{}", "content": "[图片]", "http_headers": [{{"name": "X-Pass", "value": "granted"}}, {{"name": "Odd"}}])",
      server.url(path)));
}

// Without an account: what anybody has published.
std::string TestService::listOf(const std::string& kind, const std::string& account) {
  JsonOut json;
  json.open('[');
  for (auto& [path, slot] : slots_) {
    // With an account only its own slots are listed, published or not.
    if (slot["kind"] != kind || (account.empty() ? !slot.contains("published") : slot["account"] != account)) continue;
    json.open('{');
    for (const auto& [name, value] : slot) {
      json.key(name);
      json.text(value);
    }
    json.close('}');
  }
  json.close(']');
  return json.out;
}
