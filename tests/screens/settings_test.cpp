/*
 * Checks the settings record from its file to its effects: Member reads settings.json and falls
 * back to defaults, saveShareObject writes it, and the settings window changes it in a running
 * game. The rules get their switches from it with a turn, and the sound functions consult it at
 * each call. Restarting with startAtCover shows what was stored, and the silent host records what
 * would have been played.
 */
#include "screens/application.hpp"
#include "store/turn_state.hpp"
#include "support/small_realm.hpp"
#include "toolkit/global/music.hpp"

namespace {

class SettingsRecord : public ApplicationTest {
 protected:
  const std::filesystem::path file = dataFolder() / "settings.json";
};

TEST_F(SettingsRecord, TakesWhatIsUsableAndKeepsTheDefaultsOfTheRest) {
  // "no" and null are no numbers, so AutoSave and AIMutiny keep their defaults, and GameSpeed is
  // the only setting that differs. Adult and equipment end up outside the compared Settings.
  replaceFile(file,
              R"({"gameinfo": {"GameSpeed": 3, "AutoSave": "no", "AIMutiny": null, "Adult": 1}, "equipment": "E1"})");
  const Member member(file);
  EXPECT_EQ(static_cast<const Settings&>(member), (Settings{.GameSpeed = 3}));
  EXPECT_EQ(member.isAdult, 1);
  EXPECT_EQ(member.EquipmentSn, "E1");
  EXPECT_FALSE(member.isLogin());
  EXPECT_EQ(member.MemberSecretCode(), "");

  // The colon after "GameSpeed" is missing on the third line, which the log must name. The speed
  // is then the default 2.
  replaceFile(file, "{\n\"gameinfo\": {\n\"GameSpeed\" 3}}");
  EXPECT_EQ(Member(file).GameSpeed, 2);
  EXPECT_THAT(logged(), testing::HasSubstr("settings.json:3: "));
}

TEST_F(SettingsRecord, OutlivesTheGame) {
  Member member(file);
  member.HeroHistory = 0;
  member.MemberID = "a@example.org";
  member.MemberSn = "42";
  member.EquipmentSn = "E1";
  member.WindowMode = .5;
  member.saveShareObject();
  const Member again(file);
  EXPECT_TRUE(again.isLogin());
  EXPECT_EQ(again.HeroHistory, 0);
  EXPECT_EQ(again.EquipmentSn, "E1");
  EXPECT_EQ(again.WindowMode, .5);
}

TEST_F(SettingsRecord, ChangesInItsWindowHoldAtOnceAndAfterARestart) {
  startAtCover();
  // 五成 is half the size: the window is 180 pixels high instead of 360. ArmyItem6 stores 5, while
  // GameSpeed1 stores 1.
  ASSERT_TRUE(plays("tap setting\ntap MusicBackground\ntap QuickGame\ntap GameSpeed1\ntap ArmyItem6\ntap 五成"));
  EXPECT_EQ(play->host.heard.music, "");
  EXPECT_EQ(global().myStage.pixelsHigh(), 180);

  startAtCover();
  // A reference, so the comparison after the reset sees the new values. The window's size is not
  // among the fields compared here and is checked by its height.
  const Settings& settings = global().myMember;
  EXPECT_EQ(settings, (Settings{.MusicBackground = 0, .ArmyItem = 5, .QuickGame = 1, .GameSpeed = 1}));
  EXPECT_EQ(global().myStage.pixelsHigh(), 180);
  EXPECT_EQ(play->host.heard.music, "");
  // Full screen is entered by the button and left by F11, which must return to the half size and
  // not to the full one.
  ASSERT_TRUE(plays("tap setting\ntap 全屏\nkey F11"));
  EXPECT_EQ(global().myStage.pixelsHigh(), 180) << "the window that it was";
  ASSERT_TRUE(plays("tap reset\ntap 确定\nkey F11"));
  EXPECT_EQ(settings, Settings{});
  EXPECT_EQ(play->host.heard.music, "open");
  EXPECT_EQ(global().myStage.pixelsHigh(), 360);
}

TEST_F(SettingsRecord, ItsSwitchesReachTheRulesWithTheNextTurn) {
  startAtCover();
  ASSERT_TRUE(plays("tap setting\ntap MakeThief\ntap AINewHero\ntap QuickGame\ntap AutoSave\nright\nstart Z36"));
  // The switches in the story are a copy, brought up to date as the turn runs; the ones not tapped
  // must still be on.
  global().myMainGame.doRunningAction();
  global().myStage.advance(100);
  const PlayerSwitches& switches = story().switches;
  EXPECT_FALSE(switches.MakeThief || switches.AINewHero);
  EXPECT_TRUE(switches.QuickGame && switches.AIMutiny && switches.AIMakeChild && switches.AutoEmploy);
}

using Sounds = ApplicationTest;

TEST_F(Sounds, TheMapsMusicFollowsSeasonAndMode) {
  SmallRealm realm;
  start();
  setGameMusic(Music::map);
  // The main game has no date yet, so the map has no season to choose its music by.
  EXPECT_EQ(play->host.heard.music, "");
  while (!realm.story.date().isSpring()) realm.story.updateRound(1);
  global().myMainGame.date = [&realm] { return realm.story.date(); };
  // Starts at the first round of spring; nine rounds, three months of three rounds, lead to the
  // next season. MusicMode 1 picks the building's piece, 0 the season's.
  for (const auto& [building, season] : {std::pair{"citybuilding_l1", "spring"},
                                         {"citybuilding_l6", "summer"},
                                         {"citybuilding_l10", "fall"},
                                         {"citybuilding_other", "winter"}}) {
    for (const int mode : {1, 0}) {
      global().myMember.MusicMode = mode;
      setGameMusic(Music::map);
      EXPECT_EQ(play->host.heard.music, mode ? building : season);
    }
    realm.story.updateRound(9);
  }
}

TEST_F(Sounds, AButtonMakesNoSound) {
  startAtCover();
  plays("tap 功能设置");
  EXPECT_THAT(play->host.heard.effects, testing::IsEmpty());
}

TEST_F(Sounds, EffectsVaryAndObeyTheirSwitchAndAPhoneIsSilentInTheBackground) {
  launch.system = "Android";
  startAtCover();
  const stage::SilentAudio& heard = play->host.heard;
  // Forty draws make it all but certain that each of the three variants turns up: with equal
  // chances one is missing in about 3 of 10 million runs.
  for (int i = 0; i < 40; ++i) setGameVoice(Sound::manFalls);
  EXPECT_THAT(std::set(heard.effects.begin(), heard.effects.end()),
              testing::ElementsAre("male_dead1", "male_dead2", "male_dead3"));
  setGameVoiceByURL("sound/voice/hail.mp3");
  EXPECT_EQ(heard.voice, "hail");
  // From here the count of effects must stay at 40, and the voice heard before is cleared rather
  // than replaced.
  global().myMember.MusicEffect = 0;
  setGameVoice(Sound::attack);
  setGameVoiceByURL("sound/voice/other");
  EXPECT_EQ(heard.effects.size(), 40u);
  EXPECT_EQ(heard.voice, "");

  // On a phone, losing the foreground stops the music and regaining it starts the same piece
  // again.
  play->host.activated(false);
  EXPECT_EQ(heard.music, "");
  play->host.activated(true);
  EXPECT_EQ(heard.music, "open");
}

}  // namespace
