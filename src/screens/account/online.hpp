#pragma once
// Operations with the account service, beside the frames. A job runs on a thread of its own and must touch nothing but
// its connection and what it has captured by value; what it returns is then done on the main thread.
//
//   runOnline([](Connection& service) -> Sequel {
//     return [list = getGameSaveList(service)] { showSaves(list); };
//   });
#include <functional>
#include <optional>

#include "service/account_service.hpp"

using Sequel = std::function<void()>;
using OnlineJob = std::function<Sequel(Connection&)>;

struct OnlineState {
  ServiceSettings settings = loadServiceSettings();
  std::shared_ptr<RequestToken> token = std::make_shared<RequestToken>();
  double iconX = 4, iconY = 152;  // of the chat icon: at first under the date, then where the player has dragged it
};
OnlineState& onlineState();
// Without an address nothing is ever sent.
bool hasService();

// Under a window with progress and a cancel. It ends in exactly one of two ways: the sequel, or a message that says why not.
void runOnline(OnlineJob job);
// Unseen, and a failure is dropped.
void runQuietly(OnlineJob job);
