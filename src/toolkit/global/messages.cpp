/*
 * Keeps what the player has to read as a queue of closures, each of which opens its window when
 * called. Ordinary messages join at the back and wait while isInformationShown is set; a window
 * that closes calls messageClosed(), which opens the next. askAtOnce() goes round the waiting. The
 * loading overlay is apart from all this and is known by a weak reference alone.
 */
#include "toolkit/global/messages.hpp"

#include "realm/world/officer/portrait.hpp"
#include "store/story.hpp"
#include "toolkit/dialogs/loading.hpp"
#include "toolkit/dialogs/message.hpp"
#include "toolkit/global/announcement.hpp"
#include "toolkit/global/changes.hpp"
#include "toolkit/global/spokesman.hpp"
#include "toolkit/officers/manners.hpp"

namespace {

using Callback = std::function<void()>;

// An empty callback stays empty instead of being wrapped, because later code tests whether there
// is one.
Callback endingWithGame(Callback callback) { return callback ? whileGameRuns(std::move(callback)) : callback; }

Speaker speakerOf(Hero hero) { return {hero.FullName(), getHeroIcon(hero), hero.influence()->FlagName}; }

Speaker adviser() {
  Hero adviser = getPlayer().Counsellor();
  // The last window with a spokesman wins, even if he is nobody: then the steward speaks, not the
  // counsellor.
  for (const stage::Ref& window : global().winContainer.children())
    if (const auto* scene = dynamic_cast<const HasSpokesman*>(window.get())) adviser = scene->spokesman();
  return adviser ? speakerOf(adviser) : Speaker{DEFAULT_MANAGER_NAME, DEFAULT_MANAGER_ICON};
}

void showInformationWin() {
  auto& waiting = global().arrInformationWin;
  global().isInformationShown = !waiting.empty();
  if (waiting.empty()) return;
  // Taken out of the queue before it is called, so that whatever the window adds meets a queue
  // without it.
  const Callback open = std::move(waiting.front());
  waiting.pop_front();
  open();
}

// One that lay under an urgent one is still to be read.
void messageClosed() {
  // The closing window still counts here. At 1 nothing lies under it and the next may open; at 2
  // the older one is on view again, and its own closing goes on with the queue.
  if (global().infoContainer.children().size() == 1) showInformationWin();
}

// A named speaker is fixed now, but the adviser is looked up only when the window opens, so he
// suits the windows open at that time.
Callback windowFor(Message message) {
  // The officer may be gone when his turn to speak comes.
  const auto speaker = message.hero ? std::optional(speakerOf(message.hero)) : std::nullopt;
  if (!message.outlivesGame) {
    message.action = endingWithGame(std::move(message.action));
    message.cancel = endingWithGame(std::move(message.cancel));
  }
  return [speaker, message = std::move(message)] {
    const Speech speech{speaker ? *speaker : adviser(), message.content, message.html};
    stage::Node& layer = global().infoContainer;
    if (message.type == Message::confirm)
      return openConfirm(layer, speech, message.action, message.cancel, messageClosed, message.answers);
    openAlert(layer, speech, [action = message.action] {
      // The action runs first, while the flag is still set: a message it adds lines up behind
      // those already waiting.
      if (action) action();
      messageClosed();
    });
  };
}

void queueMessage(Callback open) {
  global().arrInformationWin.push_back(std::move(open));
  if (!global().isInformationShown) showInformationWin();
}

}  // namespace

void addInformationWin(Message message) { queueMessage(windowFor(std::move(message))); }

void askAtOnce(Message question) {
  question.type = Message::confirm;
  question.answers.isUnasked = true;
  // Put in front so that the call below takes this very question, whether or not a window is
  // already shown.
  global().arrInformationWin.push_front(windowFor(std::move(question)));
  showInformationWin();
}

void alert(std::string content, Callback closed) {
  addInformationWin({.content = std::move(content), .html = true, .action = std::move(closed)});
}

void confirm(std::string content, Callback yes, Callback no) {
  // Must be read before `no` is moved away below.
  const bool mustAnswer = bool(no);
  addInformationWin({.type = Message::confirm,
                     .content = std::move(content),
                     .html = true,
                     .action = std::move(yes),
                     .cancel = std::move(no),
                     .answers = {.mustAnswer = mustAnswer}});
}

void announce(std::string content, Callback closed) {
  queueMessage([content = std::move(content), closed = endingWithGame(std::move(closed))] {
    openAnnouncement(global().infoContainer, content, bool(closed), [closed] {
      if (closed) closed();
      messageClosed();
    });
  });
}

void setLoadingText(const std::string& text) {
  if (!isLoading()) global().myLoadingMC = stage::open<LoadingMC>(global().ctrlContainer);
  static_cast<LoadingMC&>(*global().myLoadingMC.lock()).setLoadingText(text);
}

void closeLoading() {
  if (const stage::Ref overlay = global().myLoadingMC.lock()) overlay->remove();
}

bool isLoading() {
  const stage::Ref overlay = global().myLoadingMC.lock();
  // Someone may still hold an overlay that was removed, so it must be on the stage as well.
  return overlay && overlay->stage();
}
