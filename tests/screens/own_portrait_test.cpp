/*
 * Picks portraits from disk for the player's leader in the hero exchange window. An oversized
 * file, one that is no picture and a good one that cannot be stored each end in a message and
 * leave ThumbPath as it was.
 */
#include "screens/application.hpp"
#include "screens/editors/editors.hpp"
#include "stage/pictures.hpp"
#include "store/story.hpp"

using OwnPortrait = ApplicationTest;

TEST_F(OwnPortrait, OnlyAPictureThatCouldBeReadAndKeptReplacesTheOldOne) {
  start();
  // A shot of the running game serves as the one real picture among the files offered.
  ASSERT_TRUE(plays("start Z36\nshot " + (data.path() / "seen.png").string()));
  replaceFile(data.path() / "broken.png", "no picture");
  // (2 << 20) + 1 is 2097153 bytes, one more than the 2MB that the message names.
  replaceFile(data.path() / "huge.png", std::string((2 << 20) + 1, 'x'));
  replaceFile(dataAssetFolder() / "images/customize", "a file where the folder should be");
  const Hero ruler = story().player().Leader();
  const std::string painted = ruler->ThumbPath->text(), browse = "tap select_icon\ntap select_disk\n";

  openHeroExchange(ruler);
  ASSERT_TRUE(plays(browse +
                    "tap huge.png\nuntil 少于2MB\nkey Return\ntap broken.png\nuntil 图片加载出错\nkey Return\n" +
                    "tap seen.png\ntap confirm\nuntil 肖像无法保存\nkey Return"));
  EXPECT_EQ(ruler->ThumbPath->text(), painted);

  ASSERT_TRUE(DeleteFile(dataAssetFolder(), "images/customize"));
  ASSERT_TRUE(plays(browse + "tap seen.png\ntap confirm\nuntil 成功修改武将头像。"));
  EXPECT_THAT(ruler->ThumbPath->text(), testing::StartsWith("images/customize/"));
  EXPECT_EQ(stage::pictureSize(ruler->ThumbPath->text()), (stage::Size{450, 525}));
  EXPECT_EQ(story().config->rules.modify_data, 0);
}
