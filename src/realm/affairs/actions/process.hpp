#pragma once
#include "realm/world/common/action_styles.hpp"
#include "store/actions.hpp"

// What the handlers of timed processes share. A handler is called only on the days that its clock names
// (dispatch.cpp), reads its content with decode<T>(action->Content) and keeps a change with action.Content(encode(t)).

constexpr int daysPerMonth = daysPerRound * roundsPerMonth;

// Takes a day off, and says whether there was one to take. Only for a handler that keeps its own clock.
bool countDown(Action action);

// Whether the days left are a multiple of the interval, 0 included.
bool isDueEvery(Action action, int days);

// Keeps a process that has run out going for that many days more; without any it ends.
void runAgain(Action action, double days);

// The city or the officer, as long as he or it belongs to that faction and the faction exists; else none.
City cityOfFaction(const StoryInfo& story, Id city, Id faction);
Hero heroOfFaction(const StoryInfo& story, Id hero, Id faction);
// The city that takes in what was sent to one of that faction: this one, or the nearest main city that is left when it has
// been lost meanwhile. The faction hears what became of its goods.
City getReceiver(StoryInfo& story, Id goal, Id faction, const std::string& goods);

// Alive, and neither one whom nobody gives orders, nor a governor, nor an officer of an army.
bool isFreeForErrand(Hero hero);
