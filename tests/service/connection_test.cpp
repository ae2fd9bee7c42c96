/*
 * Calls the client's request functions against an in-memory account service and checks what was
 * sent, what came back and which message a failure carries. A request passes through `service`,
 * reaches `far`, and can be read back with `lastForm`. The tests change `token` directly and
 * expect the connection to notice, so both must share the one object.
 */
#include <gmock/gmock.h>

#include "base/digest.hpp"
#include "service/account_service.hpp"
#include "service/test_service.hpp"

namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;
using Answer = LocalServer::Answer;

class Wire : public testing::Test {
 protected:
  TestService far;
  RequestToken token;
  TransferProgress progress;
  // Must stay below the three members above: its initializer asks `far` for an address and hands
  // over `token` and `progress`, and members are built in the order they are declared.
  Connection service = connect(far.server.url("/"));

  Connection connect(const std::string& address, long patienceSeconds = 60) {
    ServiceSettings settings = loadServiceSettings();
    settings.service = address;
    settings.patienceSeconds = patienceSeconds;
    return {settings, {"acc0000000000001", TestService::device, "1.3.0"}, token, progress, {}};
  }
};

TEST_F(Wire, SignaturesAreThoseThatTheServiceExpects) {
  getGameSaveList(service);
  EXPECT_EQ(far.lastForm("progress.list.php")["signature"], "7c86f40f4c8911ecf0ebc48532e9f6c0c69e1dad");
  sendGameSave(service, 3, "bytes", "a+b & c", "1.0.0");
  EXPECT_EQ(far.lastForm("progress.oss.presave.php")["signature"], "9b178465190dff14c7673166a46e997a10b36607");
  // The plus, the ampersand and the spaces have a meaning in a form, so this text comes back whole
  // only if it was encoded when sent.
  EXPECT_EQ(getGameSaveList(service)["list"].list().at(0)["extra"].text(), "a+b & c");
  setEnquiryAdd(service, "你好 a");
  EXPECT_EQ(far.lastForm("enquiry.add.php")["signature"], "9356b849f192e51b635686794529b0c5c145cd7e");
  // The service looks up this request by id and no slot is stored under "sc42", so it refuses. It
  // has recorded the form by then, which is why the signature can still be read.
  EXPECT_THROW(getCustomStory(service, 3, "sc42"), ServiceFailure);
  EXPECT_EQ(far.lastForm("custom.scene.get.php")["signature"], "6d48b88d213ce7d44a8289f1bdf17af0442db9e5");
  EXPECT_EQ(md5(""), "d41d8cd98f00b204e9800998ecf8427e");

  // Slot 3 was filled above; the service refuses requests about an empty slot. These two calls
  // pass by not throwing.
  updateGameSave(service, 3);
  sendLog(service, "");
  for (CustomData kind : {CustomData::heroes, CustomData::items})
    for (const std::string& bytes : {std::string("small"), std::string(2 << 20, 'x')}) {
      uploadCustomData(service, kind, bytes);
      EXPECT_TRUE(downloadCustomData(service, kind) == bytes);
    }
}

TEST_F(Wire, ATokenServesForNineMinutesOrUntilARefusal) {
  // Searches only what the server heard after `before`, so token requests of earlier calls don't
  // count.
  const auto fetchesAToken = [&] {
    const std::size_t before = far.server.heard().size();
    getGameSaveList(service);
    return far.server.heard().find("token.get.php", before) != std::string::npos;
  };
  EXPECT_TRUE(fetchesAToken());
  EXPECT_FALSE(fetchesAToken());
  // Ages the token by its whole lifetime instead of waiting for it.
  token.arrived -= RequestToken::lifetime;
  EXPECT_TRUE(fetchesAToken());
  const std::function<void()> signedRequests[] = {[&] { getGameSaveList(service); }, [&] { sendLog(service, "log"); },
                                                  [&] { downloadCustomData(service, CustomData::heroes); }};
  for (const auto& request : signedRequests) {
    // The arrival time is left as it was, so the client still trusts the token and sends it. After
    // the refusal the next call has to fetch a new one.
    token.text = "forgotten";
    EXPECT_THAT(request, ThrowsMessage<ServiceFailure>(HasSubstr("签名有误")));
    EXPECT_TRUE(fetchesAToken());
  }
}

TEST_F(Wire, AnUploadThatFailsAnywhereSaysWhyAndFillsNoSlot) {
  const auto place = [&](const std::string& url, const std::string& value = "x") {
    return Answer{R"({"result": 1, "full_url": ")" + url + R"(", "http_headers": [{"name": "A", "value": ")" + value +
                  "\"}]}"};
  };
  // Each row holds a word of the path, the answer given there and a part of the message expected.
  // The token row must come first: once a later row has fetched a token, the client no longer asks
  // for one.
  const std::tuple<const char*, Answer, const char*> faults[] = {
      {"token", {R"({"result": true})"}, "答复有误"},
      {"presave", {R"({"result": 0, "msg": "<b>满了"})"}, "＜b>满了"},
      {"presave", {R"({"result": ""})"}, "拒绝"},
      {"presave", {"<html>"}, "答复有误"},
      {"presave", {std::string(200000, '[')}, "答复有误"},
      {"presave", {std::string(9 << 20, ' ')}, "too large"},
      {"presave", {"", 200, Answer::silent}, "网络超时"},
      {"presave", place(""), "答复有误"},
      {"presave", place("https://elsewhere.invalid/x"), "不可信"},
      {"presave", place("http://127.0.0.1@elsewhere.invalid/x"), "不可信"},
      {"presave", place("file:///tmp/x"), "不可信"},
      {"presave", place(far.server.url("/store/x"), "x\\r\\nHost: y"), "答复有误"},
      {"/store/", {"<html>", 500}, "HTTP 500"},
      {"/store/", {"", 302}, "HTTP 302"},
      {"/store/", {"ok", 200, Answer::cutShort}, "网络有问题"},
      {"/store/", {"", 200, Answer::silent}, "网络超时"},
      {"postsave", {R"({"result": false, "msg": "不行"})"}, "不行"}};
  // One second of patience keeps the silent rows short; the others use the patient connection.
  Connection impatient = connect(far.server.url("/"), 1);
  for (const auto& [where, answer, told] : faults) {
    far.misbehave(where, answer);
    Connection& caller = answer.manner == Answer::silent ? impatient : service;
    EXPECT_THAT([&] { sendGameSave(caller, 1, "bytes", "", ""); }, ThrowsMessage<ServiceFailure>(HasSubstr(told)))
        << where;
  }
  // The last fault is still set, but its word "postsave" is not in the path of the list. A slot is
  // filled only when the service handles a postsave, so the list must be empty.
  EXPECT_TRUE(getGameSaveList(service)["list"].list().empty());
}

TEST_F(Wire, NothingGoesOutWithoutAnAddressOrInTheClear) {
  for (const char* address : {"", "http://play.example.org/"}) {
    Connection other = connect(address);
    EXPECT_THAT([&] { getMemberLogin(other, "a", "secret"); },
                ThrowsMessage<ServiceFailure>(HasSubstr(*address ? "不可信" : "未连接服务器")));
  }
}

}  // namespace
