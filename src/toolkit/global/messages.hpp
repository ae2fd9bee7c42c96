#pragma once
// What the player must read or answer, one at a time and oldest first; and the overlay that says work is going on.
#include <functional>
#include <string>

#include "store/records.hpp"

// How a question can be answered.
struct Answers {
  std::string yes, no;      // what they do, as the buttons say, if not "确定" and "取消"
  bool isUnasked = false;   // it comes by itself: Return, which reads on, must not agree to it
  bool mustAnswer = false;  // the no does something, too: Escape must not say it
  // A yes with a name of its own does, and the no is then the main button; but not where both do something.
  bool isYesHarmful() const { return !yes.empty() && !mustAnswer; }
};

struct Message {
  enum Type { alert = 1, confirm };
  Type type = alert;
  std::string content;
  bool html = false;             // <font color='#RRGGBB'> counts
  Hero hero;                     // who speaks; none: the player's counsellor, or else the steward
  std::function<void()> action;  // an alert: as it closes, however that happens; a question: after "确定"
  std::function<void()> cancel;  // a question: after "取消"
  Answers answers = {};
  bool outlivesGame = false;  // else the callbacks are dropped when the game they were queued in has ended
};
void addInformationWin(Message message);

// The usual two, with rich text.
void alert(std::string content, std::function<void()> closed = {});
void confirm(std::string content, std::function<void()> yes, std::function<void()> no = {});

// Shows the overlay, or changes its text. It blocks pointer and keys until closeLoading().
void setLoadingText(const std::string& text = "数据加载中");
void closeLoading();
bool isLoading();
