#pragma once
// How windows and callbacks keep up with the game that is played, and end with it.
#include "toolkit/global/global.hpp"

// Calls whenever what this window shows may have changed: a command has been given (PlayedGame), or the last window or
// message over it has gone.
void whenChanged(stage::Node& window, std::function<void()> act);

// For a callback that somebody keeps: it falls silent once the game in which it was made has ended.
template <class Act> auto whileGameRuns(Act act) {
  const auto& running = global().runningGame;
  return [act = std::move(act), game = std::weak_ptr(running), isAny = bool(running)](auto&&... arguments) {
    const auto& now = global().runningGame;
    if (!isAny || (now && now == game.lock())) act(std::forward<decltype(arguments)>(arguments)...);
  };
}
