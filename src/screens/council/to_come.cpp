// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/council/annual_targets.hpp"

void openAnnualTargets(Influence, std::function<void()> closed) { notYet("年度目标", "新岁已至。", std::move(closed)); }
void openAnnualReview(Influence, std::function<void()> closed) { notYet("年终考绩", "岁末已至。", std::move(closed)); }
