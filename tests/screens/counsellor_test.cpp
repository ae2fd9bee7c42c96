#include <map>

#include "application.hpp"
#include "realm/game/turn/turn.hpp"
#include "realm/game/turn/unattended.hpp"
#include "realm/throne/steward/advice.hpp"
#include "screens/steward/steward.hpp"
#include "simulate/plain_ruler.hpp"
#include "stage/button.hpp"
#include "stage/text.hpp"
#include "support/scenario.hpp"

namespace {

struct Reign {
  const char* faction;
  int rounds;
  friend void PrintTo(const Reign& reign, std::ostream* out) { *out << reign.faction << " after " << reign.rounds; }
};

class CounselledReign : public ApplicationTest, public testing::WithParamInterface<Reign> {
 protected:
  const std::unique_ptr<StoryInfo> story = newGame(Id(GetParam().faction), 7);
  ~CounselledReign() override { play.reset(); }

  void reign() {
    for (int round = 0; round < GetParam().rounds; ++round) {
      giveOrders(*story);
      playTurn(*story).finish();
      answerUnattended(*story);
    }
  }
  // Why the order that has been opened can't be given; "" when it can.
  std::string obstacle() {
    if (!global().infoContainer.children().empty()) return reads("取消") ? "" : "it is refused";
    if (global().winContainer.children().empty()) return "";
    const stage::Node& layout = *global().winContainer.children().back()->children().back();
    const auto* confirm = dynamic_cast<stage::Button*>(layout.find("confirm"));
    const auto* words = dynamic_cast<stage::Text*>(layout.find("obstacle"));
    return confirm && words && !confirm->enabled() ? words->text() : "";
  }
  void putAway() {
    global().infoContainer.removeAll();
    global().winContainer.removeAll();
    ASSERT_TRUE(plays("wait 50"));
  }
};

TEST_P(CounselledReign, EveryAdviceLeadsToAnOrderThatCanBeGiven) {
  reign();
  start();
  ASSERT_TRUE(plays("skip"));
  openRealm(*story);
  putAway();
  constexpr int enoughOfAKind = 5;
  std::map<Advice::Kind, int> tried;
  for (const Advice& advice : getAdvice(story->player())) {
    EXPECT_TRUE(advice.city || advice.hero || advice.army || !advice.matter.empty()) << advice.trouble;
    if (!advice.waits.empty() || ++tried[advice.kind] > enoughOfAKind) continue;
    followAdvice(advice, game());
    ASSERT_TRUE(plays("wait 50"));
    EXPECT_EQ(obstacle(), "") << advice.kind << " " << advice.city.Name() << advice.hero.FullName() << advice.army->Name
                              << " " << advice.trouble << " " << advice.remedy;
    putAway();
  }
}

INSTANTIATE_TEST_SUITE_P(Realm, CounselledReign, testing::Values(Reign{"Z5", 36}, Reign{"Z1", 60}, Reign{"Z36", 300}));

}  // namespace
