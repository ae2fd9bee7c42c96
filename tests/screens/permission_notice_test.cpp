/*
 * On Android the photo permission notice comes with each start at the cover until it is confirmed,
 * and neither Escape nor copying its text counts as that.
 */
#include "screens/application.hpp"
#include "toolkit/global/global.hpp"

namespace {

using PermissionNotice = ApplicationTest;

TEST_F(PermissionNotice, APhoneShowsItUntilItIsConfirmed) {
  startAtCover();
  EXPECT_FALSE(reads("相册权限"));

  launch.system = "Android";
  startAtCover();
  ASSERT_TRUE(plays("key Escape\ntap 复制说明\nuntil 说明内容已被复制。\nkey Return"));
  EXPECT_THAT(global().myStage.clipboard, testing::HasSubstr("\r\r【相册权限】\r"));

  startAtCover();
  ASSERT_TRUE(plays("until 相册权限\ntap 确认\ngone 相册权限"));
  startAtCover();
  EXPECT_FALSE(reads("相册权限"));
}

}  // namespace
