// Stand-ins: whoever writes one of these windows takes its line out.
#include "screens/to_come.hpp"

#include "screens/battle/reports.hpp"
#include "store/story.hpp"

void openLostCities(std::string content, std::function<void()> closed) {
  notYet("城池失陷", content, std::move(closed));
}
void openArmyBadge(Army army, Id badge, std::function<void()> closed) {
  const std::string& name = army.story().reference.army_badge[badge].Name;
  notYet("部队勋章", fmt::format("主公，我方部队【{}】获得了【{}】。", army->Name, name), std::move(closed));
}
void showBattleResult() { notYet("战报"); }
