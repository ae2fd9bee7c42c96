/*
 * Packs small zip archives, serves them from a local server and hands checkDataFiles a manifest
 * that points to them. The scripts then answer the windows that ask, download and unpack. The
 * callback sets ready, which tells whether the start may go on. What was kept is read from the
 * data folder and from myMember.files, and what was requested from server.heard().
 */
#include "screens/start/packages.hpp"

#include <fmt/ranges.h>
#include <zip.h>

#include "screens/application.hpp"
#include "service/archive.hpp"
#include "support/local_server.hpp"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

namespace {

class Packages : public ApplicationTest {
 protected:
  // Every entry holds its own name.
  std::string zipOf(std::initializer_list<std::string_view> names) const {
    // Each call writes to the same path, so ZIP_TRUNCATE has to drop the entries of the archive
    // made before.
    const auto file = data.path() / "made.zip";
    zip_t* archive = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (std::string_view name : names)
      zip_file_add(archive, name.data(), zip_source_buffer(archive, name.data(), name.size(), 0), 0);
    // libzip reads the buffers only here, not when they are added, so the names must live until
    // the archive is closed.
    zip_close(archive);
    return *readFile(file);
  }

  void check(std::initializer_list<const char*> keys, const char* version = "7") {
    std::vector<std::string> entries;
    for (const std::string key : keys)
      entries.push_back(
          fmt::format(R"("{0}": {{"url": "{1}", "name": "图片", "ver": "{2}"}})", key, server.url("/" + key), version));
    // Reset before the call, because checkDataFiles can call back at once when there is nothing to
    // fetch.
    ready = false;
    checkDataFiles(fmt::format(R"({{"zip": {{{}}}}})", fmt::join(entries, ",")), [this] { ready = true; });
  }

  LocalServer server{std::map<std::string, std::string>{{"/good", zipOf({"good/a.txt", "good/.DS_Store"})},
                                                        {"/climbing", zipOf({"climbing/a.txt", "../out.txt"})},
                                                        {"/rooted", zipOf({"/root.txt"})},
                                                        {"/clash", zipOf({"clash/a", "clash/a/b", "clash/c"})},
                                                        {"/garbage", "no archive"}}};
  bool ready = false;
  Packages() {
    launch.addresses.site = "https://example.org/";
    start();
  }
};

TEST_F(Packages, AreUnpackedInsideTheirFolderAndRecordedOnlyWhenWhole) {
  // "good" stands between the bad ones: a refused archive must not keep a later one from being
  // unpacked.
  check({"garbage", "climbing", "rooted", "good", "clash"});
  ASSERT_TRUE(plays("until 数据文件需要更新\ntap 确定\nuntil 未能解压"));
  EXPECT_FALSE(ready);
  ASSERT_TRUE(plays("right"));
  EXPECT_TRUE(ready);
  EXPECT_EQ(readFile(dataAssetFolder() / "good/a.txt"), "good/a.txt");
  // climbing/a.txt is a harmless entry of a refused archive. It must be absent too, since an
  // archive counts whole or not at all.
  for (const char* stray : {"../out.txt", "climbing/a.txt", "root.txt", "good/.DS_Store", "clash", "../incoming"})
    EXPECT_FALSE(exists(dataAssetFolder() / stray)) << stray;
  EXPECT_THAT(server.heard(), HasSubstr("User-Agent: com.varnel.morvane4 1.3.0"));
  EXPECT_THAT(server.heard(), HasSubstr("Referer: https://example.org/"));

  // The second start reads the record back from the disk.
  start();
  EXPECT_THAT(global().myMember.files, ElementsAre(Pair("good", "7")));
  check({"good"});
  EXPECT_TRUE(ready);
  // 6 is lower than the recorded 7 and still holds up the start: a version counts when it differs,
  // not only when it is higher.
  check({"good"}, "6");
  EXPECT_FALSE(ready);
}

TEST_F(Packages, AnArchiveKeepsToItsLimitsAndKnowsChineseNames) {
  // The first entry has 10 bytes. The second has 4: 秦 in GBK, a backslash and an a, which must
  // arrive as the file a in the folder 秦.
  const std::string bytes = zipOf({"0123456789", "\xc7\xd8\\a"});
  EXPECT_FALSE(Archive(bytes, {.entries = 1}).isReadable());
  EXPECT_FALSE(Archive(bytes, {.entryBytes = 9}).unpack(0, data.path()));
  // One object for both calls, since the total adds up across them: 10 of 12 bytes fit, 10 + 4 do
  // not.
  Archive tight(bytes, {.allBytes = 12});
  EXPECT_TRUE(tight.unpack(0, data.path()));
  EXPECT_FALSE(tight.unpack(1, data.path()));
  EXPECT_TRUE(Archive(bytes).unpack(1, data.path()));
  EXPECT_TRUE(exists(data.path() / "秦/a"));
}

TEST_F(Packages, AFailedDownloadKeepsThoseBeforeItAndEndsTheGame) {
  // The files are fetched in this order: "good" is recorded, "missing" fails, and "clash" is no
  // longer requested.
  check({"good", "missing", "clash"});
  ASSERT_TRUE(plays("tap 确定\nuntil 初始化失败！\nright\nuntil 游戏异常，即将退出。\nright"));
  EXPECT_TRUE(play->host.ended);
  EXPECT_FALSE(ready);
  EXPECT_THAT(global().myMember.files, ElementsAre(Pair("good", "7")));
  EXPECT_THAT(server.heard(), testing::Not(HasSubstr("clash")));
}

TEST_F(Packages, DecliningEndsTheGameAndAnUnreadableManifestAsksNothing) {
  for (const char* manifest : {"", "{", "[]", R"({"zip": 3})", R"({"zip": {}})"}) {
    ready = false;
    checkDataFiles(manifest, [this] { ready = true; });
    EXPECT_TRUE(ready) << manifest;
  }
  check({"good"});
  ASSERT_TRUE(plays("tap 取消\nuntil 游戏异常，即将退出。\nright"));
  EXPECT_TRUE(play->host.ended);
  EXPECT_EQ(server.heard(), "");
}

}  // namespace
