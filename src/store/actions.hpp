#pragma once
#include <initializer_list>

#include "store/story.hpp"

// The rows of timed processes. One is found with story.actions[id] or through the indexes styleActions, cityActions,
// armyActions and heroActions; it is read with decode<Content>(action->Content).

// Starts a process that runs out after `days`: addAction(story, "R1"_id, 20, encode(journey)).
Action addAction(StoryInfo& story, Id style, double days, Json content = {});
void deleteAction(Action action);

// In the order in which they were started.
std::vector<Action> getAction2Style(const StoryInfo& story, Id style);
std::vector<Action> getAction2Styles(const StoryInfo& story, std::initializer_list<Id> styles);

// The first process of a style whose content names this record under `city`, `army`, `hero` or `influence`.
Action findAction(City city, Id style);
Action findAction(Army army, Id style);
Action findAction(Hero hero, Id style);
Action findAction(Influence faction, Id style);
