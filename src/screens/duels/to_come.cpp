// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/duels/duels.hpp"

void setBattleSolo(Army, Army, bool, std::function<void()> done) { notYet("单挑", "双方未曾交手。", std::move(done)); }
void setBattleSolo(Army, City, std::function<void()> done) { notYet("单挑", "双方未曾交手。", std::move(done)); }
void setBattleSolo2(Hero, Hero, double, double, int, std::function<void(DuelOutcome)> done) {
  notYet("单挑", "双方未曾交手。", [done] { done(DuelOutcome::none); });
}
void openInfluenceCombatTrial(Influence) { notYet("比武大会"); }
