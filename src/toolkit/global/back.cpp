/*
 * Decides what one step back means, and asks before a turn is ended. doBackAction tries the
 * messages, the choosing of a path and the windows in that order, and stops at the first that uses
 * up the step. Only then does it weigh ending the turn or leaving the program.
 */
#include "toolkit/global/back.hpp"

#include <fmt/format.h>

#include "base/number_text.hpp"
#include "realm/affairs/treasury/food_forecast.hpp"
#include "stage/window.hpp"
#include "toolkit/global/global.hpp"
#include "toolkit/global/messages.hpp"

namespace {

// False: the layer is empty.
bool stepBackIn(stage::Node& layer, bool byKey) {
  if (layer.children().empty()) return false;
  // Held by a Ref, so that the top stays alive while it is asked and removed.
  const stage::Ref top = layer.children().back();
  auto* window = dynamic_cast<stage::Window*>(top.get());
  if (auto* own = dynamic_cast<StepsBack*>(top.get()); own && own->stepBack()) return true;
  // What is no window at all is simply removed. A window that refuses to close still uses up the
  // step, so nothing beneath it is touched.
  if (!window || window->closesAtBack()) top->remove();
  else if (byKey) stage::Window::press(layer, "Escape");
  return true;
}

// A line that goes by itself: the step is for what it covers.
bool isPassing(const stage::Node& messages) {
  const auto* line =
      messages.children().empty() ? nullptr : dynamic_cast<stage::Window*>(messages.children().back().get());
  return line && line->isSheet();
}

std::string warnOfFamine(Influence player) {
  const Unfed unfed = getUnfed(player);
  return unfed.men > 0 ? fmt::format("军粮将尽，本旬将有{}无粮可食，溃散还乡！", doNumber(unfed.men, "人")) : "";
}

}  // namespace

bool doBackAction(bool byButton) {
  GlobalConstant& all = global();
  const bool byKey = !byButton && !isMobile();
  const bool hasLine = isPassing(all.infoContainer);
  if (isLoading() || (!hasLine && stepBackIn(all.infoContainer, byKey))) return true;
  // Before the windows: they are hidden meanwhile, and one of them waits for the choice.
  if (all.myArmyMoveStatus && all.myMainGame.clearArmyPath) {
    all.myMainGame.clearArmyPath();
    return true;
  }
  // Hidden windows use up the step, and so does a passing line when no window is open: the turn
  // cannot be ended from under it.
  if (!all.winContainer.visible || stepBackIn(all.winContainer, byKey) || hasLine) return true;
  const bool busy = all.myArmyMoveStatus || all.myActionStatus;
  if (isMobile() && busy) return true;
  // On a phone this is reached only when nothing is being chosen. Elsewhere false means that no
  // game is on or that a choice is under way.
  if (isMobile() || !all.myMainGame || busy) return false;
  if (byButton) askToEndTurn("陛下，即将结束操作界面，是否执行？");
  return true;
}

void askToEndTurn(const std::string& question) {
  if (!global().myMainGame.mayEndTurn()) return;
  const auto end = [] { global().myMainGame.doRunningAction(); };
  const std::string famine = warnOfFamine(global().myMainGame.player());
  // Without hungry men the plain question will do; otherwise the warning is put before it and the
  // answers are worded more strongly.
  if (famine.empty()) return confirm(question, end);
  addInformationWin({.type = Message::confirm,
                     .content = famine + question,
                     .action = end,
                     .answers = {.yes = "仍要执行", .no = "且慢"}});
}
