/*
 * Asks before the player leaves, and saves or gives up the running game according to his answer.
 * Both ways out share ask(), which tells what will be lost, saves first if automatic saving is on,
 * and leaves only when that worked or he insists. keepUnasked() does the keeping without any
 * question.
 */
#include "screens/games/leaving.hpp"

#include <utility>

#include "screens/games/saving.hpp"
#include "screens/map/main_game.hpp"
#include "screens/start/splashes.hpp"
#include "toolkit/global/announcement.hpp"
#include "toolkit/global/global.hpp"

namespace {

using Callback = std::function<void()>;

bool savesByItself() { return global().myMember.AutoSave > 0; }

bool isUnsaved() { return myMainGame() && myMainGame()->isUnsaved(); }

// Where a game goes on that no file holds yet, and what else the player loses.
std::string outlook(bool isPlayed) {
  std::string words;
  if (isPlayed && !savesByItself()) words = "自动存档没有开启，上次存档之后的进度将会丢失。";
  else if (isPlayed)
    words = myMainGame()->isPlanning() ? "进度会自动保存，下次从这里继续。" : "下次从这一旬的行动执行之前继续。";
  // Open windows with unsaved work add their own warning, even when the game itself has nothing to
  // save.
  for (const stage::Ref& child : global().winContainer.children())
    if (const auto* work = dynamic_cast<const UnsavedWork*>(child.get())) words += work->loss();
  return words;
}

void ask(const std::string& question, const Callback& go, const Callback& stay = {}) {
  const Answers leaveOrStay{.yes = "离开", .no = "留下"};
  const auto leave = [go] {
    if (myMainGame()) myMainGame()->noteSaved();  // or he has agreed to lose it
    go();
  };
  // Everything is captured by value, since the answer comes after ask() has returned.
  const auto keepAndLeave = [=] {
    // An empty text means success, and counts as such when nothing is saved automatically. Any
    // other text leads to a second question instead of out of the game.
    const std::string error = savesByItself() ? keepGame() : "";
    if (error.empty()) return leave();
    askAtOnce({.content = "进度未能保存。" + reasonOf(error) + "仍要离开吗？",
               .action = leave,
               .cancel = stay,
               .answers = leaveOrStay,
               .outlivesGame = true});
  };
  const bool isPlayed = isUnsaved();
  const std::string words = outlook(isPlayed);
  const bool losesGame = isPlayed && !savesByItself();
  askAtOnce({.content = words.empty() ? question : question + "<br>" + words,
             .html = true,
             .action = keepAndLeave,
             .cancel = stay,
             .answers = losesGame ? leaveOrStay : Answers(),
             .outlivesGame = true});
}

}  // namespace

void askToExit(const std::string& question) {
  // A second request is ignored while the first question stands. Only the answer to stay clears
  // the mark.
  if (std::exchange(global().isExitAsked, true)) return;
  ask(question, exitApplication, [] { global().isExitAsked = false; });
}

void askToReturn() { ask("是否返回封面？", gotoBeginning); }

void keepUnasked() {
  if (savesByItself()) keepGame();
  else if (isUnsaved()) rescueGame();
}
