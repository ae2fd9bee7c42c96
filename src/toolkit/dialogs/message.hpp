#pragma once
// Somebody speaks to the player. Most callers want the queue instead: toolkit/global/messages.hpp.
#include <functional>
#include <string>

#include "stage/node.hpp"
#include "toolkit/global/messages.hpp"

inline constexpr const char *DEFAULT_MANAGER_NAME = "事务官", *DEFAULT_MANAGER_ICON = "images/waiter";

struct Speaker {
  std::string name, portrait;
  std::string faction;  // its first character is on his seal
};

struct Speech {
  Speaker speaker;
  std::string content;
  bool html = false;
};

// Closes at a tap anywhere.
void openAlert(stage::Node& layer, Speech speech, std::function<void()> closed);

// Nobody speaks; closes by itself after a moment. Unless something waits for it, what lies beneath can be used.
void openAnnouncement(stage::Node& layer, std::string content, bool isAwaited, std::function<void()> closed);

// Closes by its two buttons and their keys alone. `closed` comes before the answer.
void openConfirm(stage::Node& layer, Speech speech, std::function<void()> yes, std::function<void()> no,
                 std::function<void()> closed, Answers answers);

// An officer has stepped forward, with a notice or with an offer that may be refused.
struct Petition {
  Speech speech;
  std::string office;
  bool isOffer = false;
  std::function<void()> granted;  // by the main button alone, after `closed`
  std::function<void()> closed;
};
void openPetition(stage::Node& layer, Petition petition);
