#pragma once
// What can be brought up at the council, and the windows and questions that each matter goes through.
#include <memory>
#include <span>

#include "realm/throne/council/meeting.hpp"
#include "toolkit/global/played_game.hpp"

// The meeting as every window and question that the council opens shares it, with the game in which they rule.
struct Sitting {
  std::shared_ptr<Meeting> meeting;
  PlayedGame game;
  Meeting& operator*() const { return *meeting; }
  Meeting* operator->() const { return meeting.get(); }
};

struct AgendaItem {
  enum Cost { gratis, gratisWhileDebating, point };  // the second needs a point to be left, and takes none
  const char *name, *about;
  const char* picture;
  void (*open)(const Sitting&);
  Cost cost = point;
  std::string (*whyNot)(Influence) = nullptr;
};

struct AgendaCategory {
  const char* name;
  std::vector<AgendaItem> items;
};

std::span<const AgendaCategory> getAgenda();
// "" when it can be taken up now.
std::string whyNotTakeUp(const Meeting& meeting, const AgendaItem& item);
