#include "store/actions.hpp"

static Action firstOfStyle(std::span<const Action> actions, Id style) {
  for (Action action : actions)
    if (action->Style == style) return action;
  return {};
}

Action addAction(StoryInfo& story, Id style, double days, Json content) {
  ActionRow row;
  row.ID = story.digestId(story.actions, "R");
  Action(&row).Style(style);
  row.Days = days;
  Action(&row).Content(std::move(content));
  return story.actions.add(std::move(row));
}

void deleteAction(Action action) { action.story().actions.remove(action); }

std::vector<Action> getAction2Style(const StoryInfo& story, Id style) { return story.styleActions.of(style); }

std::vector<Action> getAction2Styles(const StoryInfo& story, std::initializer_list<Id> styles) {
  std::vector<Action> actions;
  for (Id style : styles)
    for (Action action : story.styleActions.view(style)) actions.push_back(action);
  std::sort(actions.begin(), actions.end(), [](Action a, Action b) { return a->place < b->place; });
  return actions;
}

Action findAction(City city, Id style) { return firstOfStyle(city.story().cityActions.view(city->ID), style); }
Action findAction(Army army, Id style) { return firstOfStyle(army.story().armyActions.view(army->ID), style); }
Action findAction(Hero hero, Id style) { return firstOfStyle(hero.story().heroActions.view(hero->ID), style); }

Action findAction(Influence faction, Id style) {
  for (Action action : faction.story().styleActions.view(style))
    if (action->influence == faction->ID) return action;
  return {};
}
