// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/council/annual_targets.hpp"
#include "screens/council/council.hpp"

void openAnnualTargets(Influence, std::function<void()> closed) { notYet("年度目标", "新岁已至。", std::move(closed)); }
void openAnnualReview(Influence, std::function<void()> closed) { notYet("年终考绩", "岁末已至。", std::move(closed)); }
void openInfluenceAssistant(City, Refresh) { notYet("参知政事"); }
void openSelectHero2Influence(City, Refresh) { notYet("察举"); }
