#include "screens/decrees/decrees.hpp"

#include "realm/affairs/court/sittings.hpp"
#include "realm/world/faction/faction.hpp"
#include "screens/application.hpp"
#include "screens/audience/court.hpp"
#include "store/story.hpp"

namespace {

struct DecreeWindows : ApplicationTest {
  int issued = 0;

  void SetUp() override { startAs("Z1"); }
  static Influence faction(Id id) { return story().influences[id]; }
  void open(DecreeKind kind) {
    const Influence qin = faction("Z1"_id);
    openDecree(kind, {qin.Leader(), getCapital(qin), {qin.Counsellor()}, {"Z3"_id}}, [this](Id) { ++issued; });
  }
};

TEST_F(DecreeWindows, ADecreeTakesEffectOnlyWhenReceivedAndOnceAtAnySize) {
  const std::string untilConsent =
      "until 上奏\ntap choice1\ntap 西楚\ntap 上奏\nuntil 以儆效尤\ntap 恭请圣裁\nuntil 准奏\n";
  open(DecreeKind::demotion);
  ASSERT_TRUE(plays(untilConsent + "key Escape\ngone 准奏"));
  EXPECT_EQ(faction("Z3"_id)->StyleID, "S4"_id);
  EXPECT_EQ(issued, 0);

  open(DecreeKind::demotion);
  ASSERT_TRUE(plays(untilConsent + "size 800x600\ntap 领旨\nuntil 已降为"));
  EXPECT_EQ(faction("Z3"_id)->StyleID, "S5"_id);
  EXPECT_EQ(issued, 1);
}

TEST_F(DecreeWindows, AnEdictIsReckonedBeforeItsMemorial) {
  getCapital(faction("Z1"_id)).edit().extra.earth = 1;
  open(DecreeKind::edict);
  ASSERT_TRUE(
      plays("until 上奏\ntap choice1\ntap 膏腴诏\ntap choice2\ntap 全选\ntap 确定\ntap 上奏\nuntil 请问是否执行\n"
            "tap 确定\ntap 恭请圣裁\ntap 领旨\nuntil 份肥料"));
  EXPECT_EQ(issued, 1);
}

TEST_F(DecreeWindows, NobodySpeaksAtAnAudienceWhoIsElsewhere) {
  const Influence qin = faction("Z1"_id);
  const City seat = getCapital(qin);
  qin.Counsellor().Position({});
  openInfluenceMeeting2King(beginAudience(seat, {drawAttendees(seat).front()}), game());
  ASSERT_TRUE(plays("until 有本早奏\ntap submenu3\ntap 广纳贤才\nuntil 朝廷纳贤"));
  EXPECT_FALSE(reads(qin.Counsellor().FullName()));
}

}  // namespace
